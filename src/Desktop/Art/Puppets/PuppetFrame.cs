namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>One rasterised frame of a unit, cropped closely.</summary>
/// <param name="Bitmap">Premultiplied; the caller disposes it.</param>
/// <param name="Offset">From the unit's pivot to the bitmap's upper left corner, in pixels.</param>
public sealed record PuppetFrame(SKBitmap Bitmap, SKPointI Offset);
