namespace Marchwyn.Engine.UI.Pointer;

using System.Numerics;

/// <summary>Pointer event data, in screen pixels from the upper left.</summary>
/// <param name="Position">The current position.</param>
/// <param name="Start">The position of the press.</param>
public readonly record struct PointerEvent(Vector2 Position, Vector2 Start);
