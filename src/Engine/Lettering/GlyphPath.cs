namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>A path of lines and curves: a skeleton's stroke or a glyph's contour.</summary>
public sealed record GlyphPath(Vector2 Start, IReadOnlyList<PathSegment> Segments, bool IsClosed)
{
    /// <summary>The start point of a segment.</summary>
    public Vector2 StartOf(int segment) => segment == 0 ? Start : Segments[segment - 1].End;

    public Vector2 End => Segments[^1].End;

    /// <summary>The path with its end points mapped; curves keep their shape.</summary>
    public GlyphPath Moved(Func<Vector2, Vector2> move)
    {
        var segments = new PathSegment[Segments.Count];
        var start = move(Start);
        var from = start;
        for (int i = 0; i < segments.Length; i++)
        {
            segments[i] = Segments[i].WithEndpoints(StartOf(i), from, move(Segments[i].End));
            from = segments[i].End;
        }

        return new GlyphPath(start, segments, IsClosed);
    }

    internal GlyphPath Transformed(float scale, Vector2 shift) =>
        new(
            Start * scale + shift,
            [
                .. Segments.Select(segment =>
                    segment with
                    {
                        Control1 = segment.Control1 * scale + shift,
                        Control2 = segment.Control2 * scale + shift,
                        End = segment.End * scale + shift,
                    }
                ),
            ],
            IsClosed
        );
}
