namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Lettering;

public sealed partial class World
{
    private VectorFont? font;

    /// <summary>The font; its metrics are the same with and without a window.</summary>
    public VectorFont Font => font ??= LoadFont();

    private VectorFont LoadFont()
    {
        string? file = Settings.ContentFolder is { } folder ? Path.Combine(folder, "lettering", "skeletons.tsv") : null;
        return File.Exists(file) ? VectorFont.Load(file) : new VectorFont(new SkeletonFile());
    }
}
