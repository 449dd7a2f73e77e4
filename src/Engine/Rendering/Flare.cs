namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>A light that flares up for a moment: everything with a shadow casts a long one away from it.</summary>
/// <param name="Strength">From 0, no light, to 1.</param>
public readonly record struct Flare(Vector3 Position, float Strength);
