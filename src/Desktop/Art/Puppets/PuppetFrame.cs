namespace Marchwyn.Desktop;

using SkiaSharp;

/// <summary>One baked picture of a unit, without empty margins.</summary>
/// <param name="Picture">Premultiplied; belongs to whoever asked for it.</param>
/// <param name="Offset">From the unit's pivot to the picture's upper left corner, in its pixels.</param>
public sealed record PuppetFrame(SKBitmap Picture, SKPointI Offset);
