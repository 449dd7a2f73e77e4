namespace Marchwyn.Rooms.Protocol;

/// <summary>What a client sends with its request for a connection.</summary>
/// <param name="Application">Which game this is; each has lobbies of its own.</param>
/// <param name="GameVersion">Only players of one version meet.</param>
/// <param name="Region">Code of the region that the client asked for.</param>
/// <param name="Secret">Known to this client alone; the public user id is made from it (<see cref="UserSecret"/>).</param>
public sealed record Greeting(string Application, string GameVersion, int Region, byte[] Secret)
{
    /// <summary>Counts up whenever a message changes its form.</summary>
    public const byte ProtocolVersion = 1;

    public void Write(MessageWriter writer)
    {
        writer.Byte(ProtocolVersion);
        writer.Name(Application);
        writer.Name(GameVersion);
        writer.Byte((byte)Region);
        writer.Raw(Secret);
    }

    /// <summary>None when it isn't a greeting of this protocol.</summary>
    public static Greeting? Read(ReadOnlySpan<byte> data)
    {
        var reader = new MessageReader(data);
        if (reader.Byte() != ProtocolVersion)
            return null;
        var greeting = new Greeting(
            reader.Name(),
            reader.Name(),
            reader.Byte(),
            reader.Take(UserSecret.Size).ToArray()
        );
        return reader.IsComplete ? greeting : null;
    }
}
