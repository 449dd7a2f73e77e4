namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>An arm constraint: the arm rotates and stretches so that its hand stays at this part's joint.</summary>
/// <param name="Hand">The hand's position in the arm's drawing.</param>
public sealed record PartGrip(string Part, Vector2 Hand);
