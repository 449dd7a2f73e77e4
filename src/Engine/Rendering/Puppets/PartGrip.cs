namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>What an arm holds: it turns and stretches so that its hand stays at that part's joint.</summary>
/// <param name="Hand">Where the hand is in the arm's drawing.</param>
public sealed record PartGrip(string Part, Vector2 Hand);
