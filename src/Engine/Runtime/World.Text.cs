namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Lettering;

public sealed partial class World
{
    private Alphabet? alphabet;

    /// <summary>The measures of all letters, the same with a window and without.</summary>
    public Alphabet Alphabet => alphabet ??= LoadAlphabet();

    private Alphabet LoadAlphabet()
    {
        string? file = Settings.ContentFolder is { } folder ? Path.Combine(folder, "lettering", "skeletons.tsv") : null;
        return File.Exists(file) ? Alphabet.Load(file) : new Alphabet(new SkeletonFile());
    }
}
