namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>How a stroke of a skeleton ends.</summary>
internal enum EndKind
{
    /// <summary>Stands free: widened, and cut at a right angle.</summary>
    Free,

    /// <summary>Stands on the baseline or reaches up to a line: cut level, whatever its direction.</summary>
    OnLine,

    /// <summary>Ends inside another stroke.</summary>
    Joined,

    /// <summary>Forms a corner with the end of another stroke, which it has to fill.</summary>
    Corner,

    /// <summary>Grows out of a stem as an arch or a bowl, thin at first.</summary>
    Arch,
}

/// <summary>One end of a stroke: where it stands, where it points, what it meets there.</summary>
internal readonly record struct StrokeEnd(EndKind Kind, Vector2 At, Vector2 Outwards, bool MeetsStroke, float StemX)
{
    public bool IsUpright => MathF.Abs(Outwards.Y) > 0.97f;

    public bool IsLevel => MathF.Abs(Outwards.Y) < 0.2f;
}
