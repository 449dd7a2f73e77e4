namespace Marchwyn.Engine.Rendering;

/// <summary>Consecutive quads with the same atlas page and clip rectangle.</summary>
public record struct DrawBatch(int Page, int FirstQuad, int QuadCount, ClipRect? Clip);
