namespace Marchwyn.Engine.Rendering;

using System.Buffers.Binary;
using System.Numerics;

/// <summary>External PNG or JPEG images, such as players' portraits.</summary>
public static class EncodedImage
{
    /// <summary>A larger image could exhaust memory when decoded, however small its file.</summary>
    public const int MaxSide = 2048;

    private static ReadOnlySpan<byte> PngSignature => [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>
    /// A sprite of the whole image; null if the bytes are not a PNG or JPEG, or the image is too large.
    /// </summary>
    public static Sprite? ToSprite(string name, byte[] bytes) =>
        ReadSize(bytes) is { X: >= 1 and <= MaxSide, Y: >= 1 and <= MaxSide } size
            ? new Sprite(name, size) { EncodedBytes = bytes }
            : null;

    private static Vector2? ReadSize(ReadOnlySpan<byte> bytes)
    {
        if (bytes.StartsWith(PngSignature) && bytes.Length >= 24)
            return new Vector2(
                BinaryPrimitives.ReadInt32BigEndian(bytes[16..]),
                BinaryPrimitives.ReadInt32BigEndian(bytes[20..])
            );
        return bytes.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]) ? ReadJpegSize(bytes) : null;
    }

    /// <summary>Walks the JPEG's segments to the start-of-frame marker, which holds the size.</summary>
    private static Vector2? ReadJpegSize(ReadOnlySpan<byte> bytes)
    {
        for (int offset = 2; offset + 9 <= bytes.Length && bytes[offset] == 0xFF; )
        {
            if (bytes[offset + 1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return new Vector2(
                    BinaryPrimitives.ReadUInt16BigEndian(bytes[(offset + 7)..]),
                    BinaryPrimitives.ReadUInt16BigEndian(bytes[(offset + 5)..])
                );
            offset += 2 + BinaryPrimitives.ReadUInt16BigEndian(bytes[(offset + 2)..]);
        }
        return null;
    }
}
