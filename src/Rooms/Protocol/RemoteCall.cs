namespace Marchwyn.Rooms.Protocol;

/// <summary>A call of a method by name on whichever component of a network object has it.</summary>
/// <param name="SentAt">Room time of sending. It comes first, so that a relay can replace it easily.</param>
public readonly record struct RemoteCall(int SentAt, int ObjectId, string Method, object?[] Arguments)
{
    public void Write(MessageWriter writer)
    {
        writer.Int(SentAt);
        writer.Int(ObjectId);
        writer.Name(Method);
        writer.Values(Arguments);
    }

    public static RemoteCall Read(ref MessageReader reader) =>
        new(reader.Int(), reader.Int(), reader.Name(), reader.Values());
}
