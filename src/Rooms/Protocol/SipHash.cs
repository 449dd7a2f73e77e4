namespace Marchwyn.Rooms.Protocol;

using System.Buffers.Binary;
using System.Numerics;

/// <summary>
/// SipHash-2-4, a keyed hash made to authenticate short packets. It takes a tenth of the time of the system's HMAC or
/// AES-GCM, which made the server a seventh slower.
/// </summary>
internal readonly struct SipHash(ReadOnlySpan<byte> key)
{
    public const int KeySize = 16;

    private readonly ulong key0 = BinaryPrimitives.ReadUInt64LittleEndian(key);
    private readonly ulong key1 = BinaryPrimitives.ReadUInt64LittleEndian(key[sizeof(ulong)..]);

    /// <summary>The hash of a number followed by data.</summary>
    public ulong Compute(ulong number, ReadOnlySpan<byte> data)
    {
        var state = new State(key0, key1);
        state.Add(number);
        ulong last = (ulong)(data.Length + sizeof(ulong)) << 56;
        for (; data.Length >= sizeof(ulong); data = data[sizeof(ulong)..])
            state.Add(BinaryPrimitives.ReadUInt64LittleEndian(data));
        for (int i = 0; i < data.Length; i++)
            last |= (ulong)data[i] << (8 * i);
        state.Add(last);
        return state.Finish();
    }

    private struct State(ulong key0, ulong key1)
    {
        private ulong a = key0 ^ 0x736f6d6570736575;
        private ulong b = key1 ^ 0x646f72616e646f6d;
        private ulong c = key0 ^ 0x6c7967656e657261;
        private ulong d = key1 ^ 0x7465646279746573;

        public void Add(ulong word)
        {
            d ^= word;
            Mix();
            Mix();
            a ^= word;
        }

        public ulong Finish()
        {
            c ^= 0xff;
            for (int i = 0; i < 4; i++)
                Mix();
            return a ^ b ^ c ^ d;
        }

        private void Mix()
        {
            a += b;
            c += d;
            b = BitOperations.RotateLeft(b, 13) ^ a;
            d = BitOperations.RotateLeft(d, 16) ^ c;
            a = BitOperations.RotateLeft(a, 32);
            c += b;
            a += d;
            b = BitOperations.RotateLeft(b, 17) ^ c;
            d = BitOperations.RotateLeft(d, 21) ^ a;
            c = BitOperations.RotateLeft(c, 32);
        }
    }
}
