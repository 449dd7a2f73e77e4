namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>The client's copy of a player in a room.</summary>
public sealed class RoomPlayer(int actor, string userId, string nickname)
{
    private const int MaxNicknameLength = 32;

    /// <summary>1 to 999 in a room, 0 before the first.</summary>
    public int Actor { get; internal set; } = actor;

    /// <summary>The player's public id: a hash of its public key.</summary>
    public string UserId { get; } = userId;

    /// <summary>One line, whatever the player sent: it stands above his army.</summary>
    public string Nickname
    {
        get;
        internal set => field = ToLine(value);
    } = ToLine(nickname);

    public PropertyTable Properties { get; } = [];

    public bool IsLocal { get; init; }

    public override string ToString() => $"{Nickname} ({Actor})";

    private static string ToLine(string text) =>
        string.Concat(
            text.Where(static letter => letter == ' ' || NameLetters.IsVisible(letter)).Take(MaxNicknameLength)
        );
}
