namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A part and its transform in one frame.</summary>
public readonly record struct PlacedPart(PuppetPart Part, Matrix3x2 Transform);
