namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>How a stroke of a skeleton ends.</summary>
internal enum StrokeEndKind
{
    /// <summary>A free end: flared, and cut at a right angle.</summary>
    Free,

    /// <summary>Ends on the baseline or another guide line: cut horizontally, whatever its direction.</summary>
    OnLine,

    /// <summary>Ends inside another stroke.</summary>
    Joined,

    /// <summary>Forms a corner with the end of another stroke, which it has to fill.</summary>
    Corner,

    /// <summary>Grows out of a stem as an arch or a bowl, thin at first.</summary>
    Arch,
}

/// <summary>One end of a stroke: its position, its direction and what it joins.</summary>
internal readonly record struct StrokeEnd(
    StrokeEndKind Kind,
    Vector2 Position,
    Vector2 Outwards,
    bool MeetsStroke,
    float StemX
)
{
    public bool IsVertical => MathF.Abs(Outwards.Y) > 0.97f;

    public bool IsHorizontal => MathF.Abs(Outwards.Y) < 0.2f;
}
