namespace Marchwyn.Server.Rooms;

using System.Buffers.Binary;
using System.Net;
using System.Security.Cryptography;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Issues the challenges that prove that an endpoint receives our packets, and accepts each of them once. A challenge
/// is its issue time and a MAC over that time and the endpoint, so nothing is stored for an endpoint until it answers.
/// </summary>
internal sealed class Challenges(AddressLimits limits, TimeProvider time)
{
    public static readonly TimeSpan Lifetime = TimeSpan.FromSeconds(10);

    // in this unit the issue time takes 13 years to wrap
    private static readonly TimeSpan TimeUnit = TimeSpan.FromMilliseconds(100);

    private readonly byte[] key = RandomNumberGenerator.GetBytes(32);
    private readonly long start = time.GetTimestamp();
    private readonly Lock sync = new();

    // the challenges redeemed within the last lifetime, by issue time, and their order
    private readonly Dictionary<IPEndPoint, HashSet<uint>> redeemed = [];
    private readonly Queue<(IPEndPoint EndPoint, uint IssuedAt, uint RedeemedAt)> expiryOrder = [];

    private uint Now => (uint)(time.GetElapsedTime(start).Ticks / TimeUnit.Ticks);

    public byte[] Issue(IPEndPoint endPoint) => Compute(endPoint, Now);

    /// <summary>
    /// False for a challenge that is forged, expired, already used or another endpoint's. Also false when the address
    /// has redeemed too many lately: each one costs a signature check.
    /// </summary>
    public bool TryRedeem(IPEndPoint endPoint, ReadOnlySpan<byte> challenge)
    {
        if (challenge.Length != ConnectRequest.ChallengeSize)
            return false;
        uint issuedAt = BinaryPrimitives.ReadUInt32LittleEndian(challenge);
        if (!CryptographicOperations.FixedTimeEquals(challenge, Compute(endPoint, issuedAt)))
            return false;

        lock (sync)
        {
            RemoveExpired();
            if (IsExpired(issuedAt))
                return false;
            // a copy, because the library's object changes when its connection moves
            var redeemer = new IPEndPoint(endPoint.Address, endPoint.Port);
            var recent = redeemed.GetValueOrDefault(redeemer, []);
            if (recent.Contains(issuedAt) || !limits.For(redeemer.Address).Handshakes.TryTake())
                return false;
            recent.Add(issuedAt);
            redeemed[redeemer] = recent;
            expiryOrder.Enqueue((redeemer, issuedAt, Now));
            return true;
        }
    }

    /// <summary>Whether the endpoint has redeemed a challenge within the last <see cref="Lifetime"/>.</summary>
    public bool IsVerified(IPEndPoint endPoint)
    {
        lock (sync)
        {
            RemoveExpired();
            return redeemed.ContainsKey(endPoint);
        }
    }

    private bool IsExpired(uint timestamp) => unchecked(Now - timestamp) > Lifetime / TimeUnit;

    private void RemoveExpired()
    {
        while (expiryOrder.TryPeek(out var oldest) && IsExpired(oldest.RedeemedAt))
        {
            expiryOrder.Dequeue();
            var recent = redeemed[oldest.EndPoint];
            recent.Remove(oldest.IssuedAt);
            if (recent.Count == 0)
                redeemed.Remove(oldest.EndPoint);
        }
    }

    private byte[] Compute(IPEndPoint endPoint, uint issuedAt)
    {
        var writer = new MessageWriter(24);
        writer.Int(unchecked((int)issuedAt));
        writer.UShort(endPoint.Port);
        writer.Raw(endPoint.Address.GetAddressBytes());
        var mac = HMACSHA256.HashData(key, writer.Written).AsSpan(0, ConnectRequest.ChallengeSize - sizeof(uint));
        return [.. writer.Written[..sizeof(uint)], .. mac];
    }
}
