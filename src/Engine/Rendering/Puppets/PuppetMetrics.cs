namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>A puppet's size and reference points, in drawing units.</summary>
/// <param name="Size">The drawing's size.</param>
/// <param name="Pivot">The point placed at the unit's object.</param>
/// <param name="Ground">The ground point below the pivot.</param>
/// <param name="Height">The figure's height without headgear; it scales the offsets of shared poses.</param>
/// <param name="PixelsPerUnit">Pixels at 1920 × 1080 per drawing unit.</param>
public sealed record PuppetMetrics(Vector2 Size, Vector2 Pivot, Vector2 Ground, float Height, float PixelsPerUnit);
