namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// What a client sends to connect. The server rejects the first request with a challenge, and accepts a second one that
/// signs it. Both have the same size, so the challenge is always smaller than the request that caused it.
/// </summary>
/// <param name="Application">Which game this is; each has its own lobbies.</param>
/// <param name="GameVersion">Only players of the same version meet.</param>
/// <param name="Region">Code of the region that the client asked for.</param>
/// <param name="PublicKey">The user id is a hash of it (<see cref="UserSecret"/>).</param>
/// <param name="Challenge">The server's challenge; zeros in the first request.</param>
/// <param name="SessionKey">The client's <see cref="EphemeralKey"/>; zeros in the first request.</param>
/// <param name="Signature">Covers all other fields and the server's key; zeros in the first request.</param>
public sealed record ConnectRequest(
    string Application,
    string GameVersion,
    int Region,
    byte[] PublicKey,
    byte[] Challenge,
    byte[] SessionKey,
    byte[] Signature
)
{
    /// <summary>Incremented whenever the format of a message changes.</summary>
    public const byte ProtocolVersion = 3;

    public const int ChallengeSize = 12;

    /// <summary>The first request, which asks for a challenge.</summary>
    public static ConnectRequest Create(string application, string gameVersion, int region, byte[] secret) =>
        new(
            application,
            gameVersion,
            region,
            UserSecret.PublicKey(secret),
            new byte[ChallengeSize],
            new byte[EphemeralKey.Size],
            new byte[UserSecret.SignatureSize]
        );

    /// <summary>Null when the data is not a request of this protocol version.</summary>
    public static ConnectRequest? Read(ReadOnlySpan<byte> data)
    {
        var reader = new MessageReader(data);
        if (reader.Byte() != ProtocolVersion)
            return null;
        var request = new ConnectRequest(
            reader.Name(),
            reader.Name(),
            reader.Byte(),
            reader.Take(UserSecret.PublicKeySize).ToArray(),
            reader.Take(ChallengeSize).ToArray(),
            reader.Take(EphemeralKey.Size).ToArray(),
            reader.Take(UserSecret.SignatureSize).ToArray()
        );
        return reader.IsComplete ? request : null;
    }

    /// <summary>
    /// The second request, which answers the challenge. Its signature names the server's key: a server that passes on
    /// another's challenge gains a connection that it can't read.
    /// </summary>
    public ConnectRequest Sign(
        ReadOnlySpan<byte> challenge,
        ReadOnlySpan<byte> serverKey,
        byte[] sessionKey,
        byte[] secret
    )
    {
        var answer = this with { Challenge = challenge.ToArray(), SessionKey = sessionKey };
        return answer with { Signature = UserSecret.Sign(secret, [.. answer.SignedFields(), .. serverKey]) };
    }

    public bool HasValidSignature(ReadOnlySpan<byte> serverKey) =>
        UserSecret.Verify(PublicKey, [.. SignedFields(), .. serverKey], Signature);

    public byte[] ToBytes() => [.. SignedFields(), .. Signature];

    private ReadOnlySpan<byte> SignedFields()
    {
        var writer = new MessageWriter();
        writer.Byte(ProtocolVersion);
        writer.Name(Application);
        writer.Name(GameVersion);
        writer.Byte((byte)Region);
        writer.Raw(PublicKey);
        writer.Raw(Challenge);
        writer.Raw(SessionKey);
        return writer.Written;
    }
}
