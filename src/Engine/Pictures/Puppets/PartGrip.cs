namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>How an arm holds another part: its drawn hand is at this point, and stays at the same point of that part.</summary>
public sealed record PartGrip(string Part, Vector2 Hand);
