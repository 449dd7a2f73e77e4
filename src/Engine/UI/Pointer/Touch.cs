namespace Marchwyn.Engine.UI.Pointer;

using System.Numerics;

/// <summary>What the finger does, in pixels of the screen from the upper left.</summary>
/// <param name="Place">Where it is now.</param>
/// <param name="Start">Where it went down.</param>
/// <param name="Move">How far it came since the last frame.</param>
public readonly record struct Touch(Vector2 Place, Vector2 Start, Vector2 Move);
