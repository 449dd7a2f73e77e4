namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A rigid piece of a puppet, which poses rotate, move and scale.</summary>
/// <param name="Joint">The point that it rotates about.</param>
/// <param name="Parent">The parent part; null for parts attached to the root.</param>
/// <param name="Hidden">Visible only when a pose shows it.</param>
/// <param name="Views">The views in which it is visible; empty = all.</param>
/// <param name="Replaces">The part that it replaces in its views.</param>
/// <param name="Grip">For an arm, the part that its hand follows.</param>
public sealed record PuppetPart(
    string Name,
    Vector2 Joint,
    string? Parent,
    bool Hidden,
    IReadOnlyList<string> Views,
    string? Replaces,
    PartGrip? Grip
);
