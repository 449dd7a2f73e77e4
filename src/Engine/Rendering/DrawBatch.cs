namespace Marchwyn.Engine.Rendering;

/// <summary>Quads in a row that use one atlas page and one clip.</summary>
public record struct DrawBatch(int Page, int FirstQuad, int QuadCount, ClipBox? Clip);
