namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A piece of a puppet that is drawn once and then only turned, shifted and scaled.</summary>
/// <param name="Joint">The point it turns about.</param>
/// <param name="Parent">The part that carries it; none: it stands on the ground.</param>
/// <param name="Hidden">Only seen when a pose shows it.</param>
/// <param name="Views">Only seen when the figure is seen from one of these sides; none: always.</param>
/// <param name="Replaces">The part that this one stands in for, in its views.</param>
/// <param name="Grip">Where an arm holds on to something; it follows wherever that goes.</param>
public sealed record PuppetPart(
    string Name,
    Vector2 Joint,
    string? Parent,
    bool Hidden,
    IReadOnlyList<string> Views,
    string? Replaces,
    PartGrip? Grip
);
