namespace Marchwyn.Desktop.Drawing;

using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

/// <summary>A picture in the processor's memory, in the screen's byte order: blue, green, red, alpha.</summary>
internal sealed unsafe class PixelTexture : ITexture
{
    /// <summary>Pixels are worked on in groups of this size; rows consist of whole groups.</summary>
    public const int GroupSize = 8;

    private const int Alignment = 64;

    private void* memory;

    public PixelTexture(int width, int height)
    {
        (Width, Height) = (width, height);
        Stride = (width + GroupSize - 1) / GroupSize * GroupSize;
        // filtering reads one row and one group beyond the last pixel
        memory = NativeMemory.AllocZeroed((nuint)(Stride * (height + 1) + GroupSize) * sizeof(uint) + Alignment);
        Pixels = (uint*)(((nint)memory + Alignment - 1) & -Alignment);
    }

    public int Width { get; }
    public int Height { get; }
    public bool IsOpaque { get; set; }

    /// <summary>Pixels from one row to the next.</summary>
    public int Stride { get; }

    public uint* Pixels { get; }

    /// <summary>Exchanges red and blue.</summary>
    public static uint Swap(uint color) => color & 0xff00ff00 | color >> 16 & 0xff | (color & 0xff) << 16;

    private static Vector128<uint> Swap(Vector128<uint> colors) =>
        colors & Vector128.Create(0xff00ff00)
        | colors >>> 16 & Vector128.Create(0xffu)
        | (colors & Vector128.Create(0xffu)) << 16;

    public void Clear(in PixelBox box, uint color)
    {
        for (int y = box.Top; y < box.Bottom; y++)
            new Span<uint>(Pixels + y * Stride + box.Left, box.Right - box.Left).Fill(color);
    }

    public void SetPixels(int x, int y, int width, int height, byte[] pixels)
    {
        fixed (byte* first = pixels)
            for (int row = 0; row < height; row++)
            {
                uint* source = (uint*)first + row * width,
                    target = Pixels + (y + row) * Stride + x;
                int i = 0;
                for (; i <= width - Vector128<uint>.Count; i += Vector128<uint>.Count)
                    Swap(Vector128.Load(source + i)).Store(target + i);
                for (; i < width; i++)
                    target[i] = Swap(source[i]);
            }
    }

    public byte[] GetPixels()
    {
        byte[] pixels = new byte[Width * Height * sizeof(uint)];
        var target = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (int y = 0; y < Height; y++)
        for (int x = 0; x < Width; x++)
            target[y * Width + x] = Swap(Pixels[y * Stride + x]);
        return pixels;
    }

    public void Dispose()
    {
        NativeMemory.Free(memory);
        memory = null;
    }
}
