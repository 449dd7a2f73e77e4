namespace Marchwyn.Desktop.Drawing;

using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

/// <summary>
/// Filters and blends rows of pixels, a group at a time. A pixel's even and odd bytes are worked on as two numbers of
/// 16 bits each. All methods round a count up to whole groups.
/// </summary>
internal static unsafe class PixelRows
{
    /// <summary>What 1 is in the weights of filters.</summary>
    public const int One = 256;

    private const MethodImplOptions Fast = MethodImplOptions.AggressiveOptimization;

    private static Vector256<uint> EvenBytes => Vector256.Create(0x00ff00ffu);

    /// <summary>Draws premultiplied pixels over others. Where their alpha is 0, they add light.</summary>
    /// <param name="tint">The colour by which the pixels are multiplied.</param>
    [MethodImpl(Fast)]
    public static void Blend(uint* target, uint* pixels, int count, uint tint)
    {
        bool isTinted = tint != uint.MaxValue;
        var evenTint = Vector256.Create(tint & 0x00ff00ff).AsUInt16();
        var oddTint = Vector256.Create(tint >> 8 & 0x00ff00ff).AsUInt16();
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
        {
            var source = Vector256.Load(pixels + i);
            if (source == Vector256<uint>.Zero)
                continue;
            if (isTinted)
                source = Join(
                    Multiply((source & EvenBytes).AsUInt16(), evenTint),
                    Multiply((source >>> 8 & EvenBytes).AsUInt16(), oddTint)
                );
            var hidden = source >>> 24;
            if (hidden != Vector256.Create(255u))
            {
                // alpha in parts of 256
                var shown = Vector256.Create((uint)One) - hidden - (hidden >>> 7);
                shown |= shown << 16;
                var behind = Vector256.Load(target + i);
                behind = Join(
                    Round((behind & EvenBytes).AsUInt16() * shown.AsUInt16()),
                    Round((behind >>> 8 & EvenBytes).AsUInt16() * shown.AsUInt16())
                );
                source = Vector256.AddSaturate(source.AsByte(), behind.AsByte()).AsUInt32();
            }
            source.Store(target + i);
        }
    }

    /// <summary>Multiplies each pixel by a colour of its own.</summary>
    [MethodImpl(Fast)]
    public static void Tint(uint* pixels, uint* colors, int count)
    {
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
        {
            var source = Vector256.Load(pixels + i);
            var color = Vector256.Load(colors + i);
            Join(
                    Multiply((source & EvenBytes).AsUInt16(), (color & EvenBytes).AsUInt16()),
                    Multiply((source >>> 8 & EvenBytes).AsUInt16(), (color >>> 8 & EvenBytes).AsUInt16())
                )
                .Store(pixels + i);
        }
    }

    /// <summary>Mixes two rows.</summary>
    /// <param name="weight">The share of the second row.</param>
    [MethodImpl(Fast)]
    public static void Mix(uint* result, uint* first, uint* second, int count, int weight)
    {
        var firstWeight = Vector256.Create((ushort)(One - weight));
        var secondWeight = Vector256.Create((ushort)weight);
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
        {
            var a = Vector256.Load(first + i);
            var b = Vector256.Load(second + i);
            var even = (a & EvenBytes).AsUInt16() * firstWeight + (b & EvenBytes).AsUInt16() * secondWeight;
            var odd = (a >>> 8 & EvenBytes).AsUInt16() * firstWeight + (b >>> 8 & EvenBytes).AsUInt16() * secondWeight;
            Join(Round(even), Round(odd)).Store(result + i);
        }
    }

    /// <summary>Copies a row from right to left. It reads up to a group before the row's start.</summary>
    [MethodImpl(Fast)]
    public static void Reverse(uint* result, uint* row, int count)
    {
        var backwards = Vector256.Create(7u, 6, 5, 4, 3, 2, 1, 0);
        uint* end = row + count - PixelTexture.GroupSize;
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
            Vector256.Shuffle(Vector256.Load(end - i), backwards).Store(result + i);
    }

    /// <summary>Finds which pixels of a picture lie below a row of pixels, and how much of each is seen.</summary>
    /// <param name="start">The first pixel's place in the picture.</param>
    /// <param name="step">From one pixel to the next.</param>
    /// <param name="last">The picture's last pixel.</param>
    /// <param name="isNearest">Whether pixels aren't mixed.</param>
    [MethodImpl(Fast)]
    public static void Locate(int* places, int* weights, int count, float start, float step, int last, bool isNearest)
    {
        var place = Vector256.Create(start) + Vector256<float>.Indices * step;
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
        {
            // a place that isn't a number becomes 0
            var inside = Vector256.Min(Vector256.Max(place, Vector256<float>.Zero), Vector256.Create((float)last));
            var whole = Vector256.ConvertToInt32(inside);
            whole.Store(places + i);
            var weight = Vector256.ConvertToInt32((inside - Vector256.ConvertToSingle(whole)) * One);
            (isNearest ? Vector256<int>.Zero : weight).Store(weights + i);
            place += Vector256.Create(step * PixelTexture.GroupSize);
        }
    }

    /// <summary>Reads a row's pixels from where they lie, each mixed with its right neighbour.</summary>
    [MethodImpl(Fast)]
    public static void Read(uint* result, uint* row, int* places, int* weights, int count)
    {
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
            Vector256
                .Narrow(
                    MixPairs(ReadPairs(row, places + i), LoadWeights(weights + i)),
                    MixPairs(ReadPairs(row, places + i + 4), LoadWeights(weights + i + 4))
                )
                .Store(result + i);
    }

    /// <summary>Reads pixels from anywhere, each mixed with its right and lower neighbours.</summary>
    /// <param name="lines">The rows in which the pixels lie.</param>
    /// <param name="lineWeights">The shares of the rows below these.</param>
    [MethodImpl(Fast)]
    public static void Read(
        uint* result,
        uint* pixels,
        int stride,
        int* places,
        int* weights,
        int* lines,
        int* lineWeights,
        int count
    )
    {
        for (int i = 0; i < count; i += PixelTexture.GroupSize)
        {
            (Vector256.Load(places + i) + Vector256.Load(lines + i) * stride).Store(places + i);
            Vector256
                .Narrow(
                    ReadFour(pixels, stride, places + i, weights + i, lineWeights + i),
                    ReadFour(pixels, stride, places + i + 4, weights + i + 4, lineWeights + i + 4)
                )
                .Store(result + i);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ulong> ReadFour(uint* pixels, int stride, int* places, int* weights, int* lowerWeights)
    {
        var upper = ReadPairs(pixels, places);
        var lower = ReadPairs(pixels + stride, places);
        var lowerWeight = LoadWeights(lowerWeights);
        lowerWeight |= lowerWeight << 32;
        var upperWeight = Vector256.Create((ushort)One) - lowerWeight.AsUInt16();
        var even = (upper & EvenBytes.AsUInt64()).AsUInt16() * upperWeight;
        even += (lower & EvenBytes.AsUInt64()).AsUInt16() * lowerWeight.AsUInt16();
        var odd = (upper >>> 8 & EvenBytes.AsUInt64()).AsUInt16() * upperWeight;
        odd += (lower >>> 8 & EvenBytes.AsUInt64()).AsUInt16() * lowerWeight.AsUInt16();
        return MixPairs(Join(Round(even), Round(odd)).AsUInt64(), LoadWeights(weights));
    }

    /// <summary>Reads four pixels, each with its right neighbour.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ulong> ReadPairs(uint* row, int* places) =>
        Vector256.Create(
            *(ulong*)(row + places[0]),
            *(ulong*)(row + places[1]),
            *(ulong*)(row + places[2]),
            *(ulong*)(row + places[3])
        );

    /// <summary>Loads four weights, each for two bytes of a pixel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ulong> LoadWeights(int* weights)
    {
        var four = Vector256.WidenLower(Vector256.Create(Vector128.Load((uint*)weights), default));
        return four | four << 16;
    }

    /// <summary>Mixes the two pixels in each element; the result is in its lower half.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ulong> MixPairs(Vector256<ulong> pairs, Vector256<ulong> secondWeight)
    {
        var weight = (Vector256.Create(One * 0x00010001UL) - secondWeight | secondWeight << 32).AsUInt16();
        var even = (pairs & EvenBytes.AsUInt64()).AsUInt16() * weight;
        even += (even.AsUInt64() >>> 32).AsUInt16();
        var odd = (pairs >>> 8 & EvenBytes.AsUInt64()).AsUInt16() * weight;
        odd += (odd.AsUInt64() >>> 32).AsUInt16();
        return Join(Round(even), Round(odd)).AsUInt64();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Join(Vector256<ushort> even, Vector256<ushort> odd) =>
        even.AsUInt32() | odd.AsUInt32() << 8;

    /// <summary>Divides a sum of weighted bytes by 256.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ushort> Round(Vector256<ushort> sum) => sum + Vector256.Create((ushort)128) >>> 8;

    /// <summary>Multiplies bytes as parts of 255, exactly.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ushort> Multiply(Vector256<ushort> first, Vector256<ushort> second)
    {
        var product = first * second + Vector256.Create((ushort)128);
        return product + (product >>> 8) >>> 8;
    }
}
