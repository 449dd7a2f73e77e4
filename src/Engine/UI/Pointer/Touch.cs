namespace Marchwyn.Engine.UI.Pointer;

using System.Numerics;

/// <summary>Pointer event data, in screen pixels from the upper left.</summary>
/// <param name="Place">The current position.</param>
/// <param name="Start">The position of the press.</param>
/// <param name="Move">The movement since the last frame.</param>
public readonly record struct Touch(Vector2 Place, Vector2 Start, Vector2 Move);
