namespace Marchwyn.Engine;

/// <summary>The sounds below a content folder, by their paths.</summary>
public sealed class SoundLibrary
{
    private readonly string? folder;
    private readonly Dictionary<string, Sound?> clips = [];
    private readonly SoundQueue queue = new();
    private ScoreReader? reader;

    internal SoundLibrary(string? contentFolder, Mixer mixer)
    {
        folder = contentFolder == null ? null : Path.Combine(contentFolder, "sounds");
        ContentValues.Register(typeof(Sound), Find, "the path of a sound below content/sounds");
        ContentValues.Register(typeof(MixerGroup), mixer.FindGroup, "the name of a group in content/sounds/mixer.xml");
        if (folder != null)
            MixerFile.Read(Path.Combine(folder, "mixer.xml"), mixer);
    }

    /// <summary>Every sound there is, for a test that reads them all and for rendering them ahead.</summary>
    public IEnumerable<string> Paths => folder == null || !Directory.Exists(folder)
        ? []
        : Directory.EnumerateDirectories(folder).Order()
            .SelectMany(kind => Directory.EnumerateFiles(kind, "*.xml", SearchOption.AllDirectories).Order())
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'));

    /// <summary>The sound at a path such as "interface/click". A missing one is logged once and gives null.</summary>
    public Sound? Find(string path)
    {
        if (clips.TryGetValue(path, out var clip))
            return clip;

        string file = Path.Combine(folder ?? "", path + ".xml");
        if (folder != null && File.Exists(file))
        {
            reader ??= new ScoreReader(Path.Combine(folder, "patches.xml"));
            clip = new Sound(path, reader.Read(file), queue);
        }
        else
        {
            Log.Warning($"there is no sound {path}");
        }
        return clips[path] = clip;
    }

    /// <summary>Renders all effects in the background, so that the first click is heard at once.</summary>
    public void Prepare()
    {
        foreach (string path in Paths)
        {
            if (Find(path) is { IsShort: true } clip)
                queue.AddLast(clip);
        }
    }

    internal void Close() => queue.Clear();
}
