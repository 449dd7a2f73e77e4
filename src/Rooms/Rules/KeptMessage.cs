namespace Marchwyn.Rooms.Rules;

/// <summary>A creation or buffered call as late joiners get it.</summary>
internal readonly record struct KeptMessage(int Sender, int ObjectId, bool IsCall, byte[] Message);
