namespace Marchwyn.Rooms.Rules;

/// <summary>A creation or buffered call as late joiners get it.</summary>
/// <param name="Account">
/// Whose share of the history it uses: an actor number, or an account of <see cref="RoomHistory"/>.
/// </param>
internal sealed record HistoryEntry(
    int Account,
    int Sender,
    bool IsFromMaster,
    int ObjectId,
    bool IsCall,
    byte[] Message
);
