namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Lettering;

public sealed partial class World
{
    private Alphabet? alphabet;

    /// <summary>The font; its metrics are the same with and without a window.</summary>
    public Alphabet Alphabet => alphabet ??= LoadAlphabet();

    private Alphabet LoadAlphabet()
    {
        string? file = Settings.ContentFolder is { } folder ? Path.Combine(folder, "lettering", "skeletons.tsv") : null;
        return File.Exists(file) ? Alphabet.Load(file) : new Alphabet(new SkeletonFile());
    }
}
