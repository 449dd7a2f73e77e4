namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A part in one frame, and where it is there.</summary>
public readonly record struct PlacedPart(PuppetPart Part, Matrix3x2 Placement);
