namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>One painted picture of a unit, hardly larger than what it shows.</summary>
/// <param name="Picture">Premultiplied; belongs to whoever asked for it.</param>
/// <param name="Offset">From the unit's pivot to the picture's upper left corner, in its pixels.</param>
public sealed record PuppetFrame(SKBitmap Picture, SKPointI Offset);
