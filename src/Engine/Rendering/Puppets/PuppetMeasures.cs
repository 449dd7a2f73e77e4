namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A puppet's size and marked points, in drawing units.</summary>
/// <param name="Size">The drawing's size.</param>
/// <param name="Pivot">The point that stands where the unit's object is.</param>
/// <param name="Ground">The point of the ground below the pivot.</param>
/// <param name="Height">The figure's height without horns; moves of the shared poses grow with it.</param>
/// <param name="PixelsPerUnit">Pixels of a 1920 × 1080 screen that one drawing unit covers.</param>
public sealed record PuppetMeasures(Vector2 Size, Vector2 Pivot, Vector2 Ground, float Height, float PixelsPerUnit);
