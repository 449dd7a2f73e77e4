namespace Marchwyn.Desktop.Drawing;

using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Marchwyn.Engine.Rendering;

/// <summary>
/// Draws quads into a picture in memory, as a graphics card would: a pixel belongs to a quad if its middle does, and
/// textures are filtered between their pixels. Each thread has its own.
/// </summary>
internal sealed unsafe class QuadRasterizer : IDisposable
{
    /// <summary>The widest box that can be drawn at once.</summary>
    public const int MaxWidth = 1024;

    /// <summary>How far a row may be off its texture's own size, in pixels, and still count as of that size.</summary>
    private const float SizeTolerance = 1 / 16f;

    /// <summary>An opaque texture isn't filtered up to this difference in size, which keeps the ground sharp.</summary>
    private const float SharpTolerance = 0.02f;

    private const int BufferSize = MaxWidth + 4 * PixelTexture.GroupSize;

    private readonly void* memory = NativeMemory.AlignedAlloc(7 * BufferSize * sizeof(uint), 64);
    private readonly uint* row;
    private readonly uint* mixed;
    private readonly uint* colors;
    private readonly int* columns;
    private readonly int* columnWeights;
    private readonly int* lines;
    private readonly int* lineWeights;

    private PixelTexture target;
    private PixelTexture texture;

    public QuadRasterizer()
    {
        row = (uint*)memory;
        mixed = row + BufferSize;
        colors = mixed + BufferSize;
        columns = (int*)colors + BufferSize;
        columnWeights = columns + BufferSize;
        lines = columnWeights + BufferSize;
        lineWeights = lines + BufferSize;
    }

    public void Dispose() => NativeMemory.AlignedFree(memory);

    /// <summary>Draws the part of a quad that lies in a box.</summary>
    /// <param name="corners">Upper left, upper right, lower right and lower left, in the target's pixels.</param>
    /// <param name="box">Lies within the quad's bounds.</param>
    public void Draw(PixelTexture target, PixelTexture texture, ReadOnlySpan<Vertex> corners, PixelBox box)
    {
        (this.target, this.texture) = (target, texture);
        ref readonly var a = ref corners[0];
        ref readonly var b = ref corners[1];
        ref readonly var c = ref corners[2];
        ref readonly var d = ref corners[3];
        bool isPlain = a.Color == b.Color && a.Color == c.Color && a.Color == d.Color;
        bool isUpright =
            a.Position.X == d.Position.X
            && b.Position.X == c.Position.X
            && a.Position.Y == b.Position.Y
            && c.Position.Y == d.Position.Y;
        if (isPlain && isUpright && a.Uv == c.Uv)
            Fill(a, box);
        else if (isPlain && isUpright && a.Uv.X == d.Uv.X && a.Uv.Y == b.Uv.Y)
            DrawUpright(corners, box);
        else if (isPlain && a.Position + c.Position == b.Position + d.Position && a.Uv + c.Uv == b.Uv + d.Uv)
            DrawPolygon(corners, box);
        else
        {
            DrawPolygon(corners[..3], box);
            DrawPolygon([a, c, d], box);
        }
    }

    private void Fill(in Vertex corner, in PixelBox box)
    {
        int column = Math.Clamp((int)(corner.Uv.X * texture.Width), 0, texture.Width - 1),
            line = Math.Clamp((int)(corner.Uv.Y * texture.Height), 0, texture.Height - 1);
        uint texel = texture.Pixels[line * texture.Stride + column];
        int width = box.Right - box.Left;
        new Span<uint>(BeginRow(box.Left), width).Fill(texel);
        for (int y = box.Top; y < box.Bottom; y++)
            BlendRow(box.Left, y, width, corner.Color);
    }

    private void DrawUpright(ReadOnlySpan<Vertex> corners, in PixelBox box)
    {
        ref readonly var from = ref corners[0];
        ref readonly var to = ref corners[2];
        int width = box.Right - box.Left;
        var size = new Vector2(texture.Width, texture.Height);
        var step = (to.Uv - from.Uv) * size / (to.Position - from.Position).AsVector2();
        // whole groups are read, also where the box ends within one
        if (Math.Abs(step.X) * (width + PixelTexture.GroupSize) + 2 > MaxWidth)
        {
            DrawPolygon(corners, box);
            return;
        }
        bool isSharp =
            texture.IsOpaque && Math.Abs(step.X - 1) < SharpTolerance && Math.Abs(step.Y - 1) < SharpTolerance;
        var middle = new Vector2(box.Left + 0.5f, box.Top + 0.5f);
        var start = from.Uv * size + (middle - from.Position.AsVector2()) * step - new Vector2(isSharp ? 0 : 0.5f);

        bool isOwnSize = Math.Abs(Math.Abs(step.X) - 1) * width < SizeTolerance;
        if (!isOwnSize || !TryDrawAtOwnSize(box, start, step, isSharp, from.Color))
            DrawScaled(box, start, step, isSharp, from.Color);
    }

    /// <summary>
    /// At the texture's own size, all pixels of a row are mixed from two neighbours in the same way. Returns false if
    /// the box reaches beyond the texture's end.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool TryDrawAtOwnSize(in PixelBox box, Vector2 start, Vector2 step, bool isSharp, uint color)
    {
        int width = box.Right - box.Left;
        bool isMirrored = step.X < 0;
        float left = isMirrored ? start.X - (width - 1) : start.X;
        int first = (int)left,
            weight = isSharp ? 0 : (int)((left - first) * PixelRows.One);
        if (left < 0 || first > texture.Width - width - (isSharp ? 0 : 1))
            return false;
        for (int y = box.Top; y < box.Bottom; y++)
        {
            uint* source = ReadLine(start.Y + (y - box.Top) * step.Y, first, width + 1, isSharp);
            if (isSharp && color == uint.MaxValue)
            {
                // the ground: nothing to mix
                new Span<uint>(source, width).CopyTo(new Span<uint>(GetTarget(box.Left, y), width));
                continue;
            }
            uint* result = BeginRow(box.Left);
            PixelRows.Mix(isMirrored ? mixed : result, source, source + 1, width, weight);
            if (isMirrored)
                PixelRows.Reverse(result, mixed, width);
            BlendRow(box.Left, y, width, color);
        }
        return true;
    }

    private void DrawScaled(in PixelBox box, Vector2 start, Vector2 step, bool isSharp, uint color)
    {
        int width = box.Right - box.Left;
        PixelRows.Locate(columns, columnWeights, width, start.X, step.X, texture.Width - 1, isSharp);
        int first = Math.Min(columns[0], columns[width - 1]),
            last = Math.Max(columns[0], columns[width - 1]);
        for (int y = box.Top; y < box.Bottom; y++)
        {
            uint* source = ReadLine(start.Y + (y - box.Top) * step.Y, first, last - first + 2, isSharp);
            PixelRows.Read(BeginRow(box.Left), source - first, columns, columnWeights, width);
            BlendRow(box.Left, y, width, color);
        }
    }

    /// <summary>Returns a part of the texture between two of its lines.</summary>
    private uint* ReadLine(float place, int first, int length, bool isSharp)
    {
        place = Math.Clamp(place, 0, texture.Height - 1);
        int line = (int)place;
        int weight = isSharp ? 0 : (int)((place - line) * PixelRows.One);
        uint* pixels = texture.Pixels + line * texture.Stride + first;
        if (weight == 0)
            return pixels;
        PixelRows.Mix(mixed, pixels, pixels + texture.Stride, length, weight);
        return mixed;
    }

    /// <summary>Draws a triangle or a parallelogram.</summary>
    private void DrawPolygon(ReadOnlySpan<Vertex> corners, in PixelBox box)
    {
        var size = new Vector2(texture.Width, texture.Height);
        Span<Edge> edges = stackalloc Edge[corners.Length];
        for (int i = 0; i < edges.Length; i++)
            edges[i] = new Edge(corners[i].Position, corners[i + 1 < edges.Length ? i + 1 : 0].Position);
        var uv = new Gradient(corners, static corner => new Vector4(corner.Uv, 0, 0));
        bool isPlain = corners[0].Color == corners[1].Color && corners[0].Color == corners[2].Color;
        var color = isPlain ? default : new Gradient(corners, static corner => Unpack(corner.Color));
        for (int y = box.Top; y < box.Bottom; y++)
        {
            var (left, right) = FindSpan(edges, y + 0.5f);
            int from = Math.Max(box.Left, left),
                to = Math.Min(box.Right, right);
            // compared before it is subtracted: a row can end farther to the left than a width can tell
            if (to <= from)
                continue;
            int width = to - from;
            var start = uv.At(from + 0.5f, y + 0.5f).AsVector2() * size - new Vector2(0.5f);
            var step = uv.StepX.AsVector2() * size;
            PixelRows.Locate(columns, columnWeights, width, start.X, step.X, texture.Width - 1, false);
            PixelRows.Locate(lines, lineWeights, width, start.Y, step.Y, texture.Height - 1, false);
            uint* result = BeginRow(from);
            PixelRows.Read(result, texture.Pixels, texture.Stride, columns, columnWeights, lines, lineWeights, width);
            if (!isPlain)
                Tint(result, color, from, y, width);
            BlendRow(from, y, width, isPlain ? corners[0].Color : uint.MaxValue);
        }
    }

    private void Tint(uint* pixels, in Gradient color, int left, int y, int width)
    {
        var current = color.At(left + 0.5f, y + 0.5f);
        for (int i = 0; i < width; i++, current += color.StepX)
            colors[i] = Pack(current);
        PixelRows.Tint(pixels, colors, width);
    }

    /// <summary>Finds the pixels of a row whose middles lie in a convex polygon.</summary>
    private static (int Left, int Right) FindSpan(ReadOnlySpan<Edge> edges, float y)
    {
        float left = float.MaxValue,
            right = float.MinValue;
        foreach (ref readonly var edge in edges)
            if (edge.Top <= y && y < edge.Bottom)
            {
                float x = edge.X + (y - edge.Top) * edge.Slope;
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
            }
        return left > right ? default : (PixelBox.Round(left), PixelBox.Round(right));
    }

    /// <summary>Returns where the pixels of a row are written before <see cref="BlendRow"/>.</summary>
    private uint* BeginRow(int left)
    {
        new Span<uint>(row, PixelTexture.GroupSize).Clear();
        return row + left % PixelTexture.GroupSize;
    }

    /// <summary>Blends whole groups; what lies beside the row's own pixels stays transparent.</summary>
    private void BlendRow(int left, int y, int width, uint color)
    {
        int before = left % PixelTexture.GroupSize;
        new Span<uint>(row + before + width, PixelTexture.GroupSize).Clear();
        PixelRows.Blend(GetTarget(left - before, y), row, before + width, color);
    }

    private uint* GetTarget(int x, int y) => target.Pixels + y * target.Stride + x;

    private static Vector4 Unpack(uint color) => new(color & 0xff, color >> 8 & 0xff, color >> 16 & 0xff, color >> 24);

    private static uint Pack(Vector4 color)
    {
        var bytes = Vector128.ConvertToInt32(Vector4.Clamp(color, default, new Vector4(255)).AsVector128());
        return (uint)(bytes[0] | bytes[1] << 8 | bytes[2] << 16 | bytes[3] << 24);
    }

    /// <summary>A polygon's side, always downwards: polygons that share one must find the same pixels at it.</summary>
    private readonly struct Edge
    {
        public readonly float Top,
            Bottom,
            X,
            Slope;

        public Edge(Vector3 from, Vector3 to)
        {
            if (from.Y > to.Y)
                (from, to) = (to, from);
            (Top, Bottom, X) = (from.Y, to.Y, from.X);
            Slope = (to.X - from.X) / (to.Y - from.Y);
        }
    }

    /// <summary>Values that change evenly over a triangle or a parallelogram.</summary>
    private readonly struct Gradient
    {
        private readonly Vector4 origin;
        private readonly Vector4 stepY;

        public Gradient(ReadOnlySpan<Vertex> corners, Func<Vertex, Vector4> getValue)
        {
            var (first, second, last) = (corners[0], corners[1], corners[^1]);
            var to = second.Position - first.Position;
            var down = last.Position - first.Position;
            float area = to.X * down.Y - to.Y * down.X;
            var start = getValue(first);
            var (right, below) = (getValue(second) - start, getValue(last) - start);
            StepX = (right * down.Y - below * to.Y) / area;
            stepY = (below * to.X - right * down.X) / area;
            origin = start - StepX * first.Position.X - stepY * first.Position.Y;
        }

        public Vector4 StepX { get; }

        public Vector4 At(float x, float y) => origin + StepX * x + stepY * y;
    }
}
