namespace Marchwyn.Engine.Audio;

using System.Collections.Concurrent;
using Marchwyn.Engine.Audio.Synthesis;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>The sounds below a content folder, by their paths.</summary>
public sealed class SoundLibrary
{
    private readonly string? folder;
    private readonly Lazy<ScoreReader> reader;
    private readonly ConcurrentDictionary<string, Sound?> sounds = [];
    private readonly SoundRenderQueue queue = new();
    private readonly SoundCache cache;

    internal SoundLibrary(string? contentFolder, Mixer mixer)
    {
        folder = contentFolder == null ? null : Path.Combine(contentFolder, "sounds");
        cache = new SoundCache(folder ?? "");
        reader = new(() => new ScoreReader(Path.Combine(folder ?? "", "patches.xml")));
        ContentValues.Register(
            typeof(Sound),
            path => Find(path) ?? new Sound(path, new Score { Beats = 1 }, queue) { IsMissing = true },
            "the path of a sound below content/sounds"
        );
        ContentValues.Register(typeof(MixerGroup), mixer.FindGroup, "the name of a group in content/sounds/mixer.xml");
        if (folder != null)
            MixerFile.Read(Path.Combine(folder, "mixer.xml"), mixer);
    }

    /// <summary>
    /// The paths of all sounds. Sounds are in subfolders; the top folder holds the patches and the mixer.
    /// </summary>
    public IEnumerable<string> Paths =>
        folder == null || !Directory.Exists(folder)
            ? []
            : Directory
                .EnumerateDirectories(folder)
                .Order()
                .SelectMany(kind => Directory.EnumerateFiles(kind, "*.xml", SearchOption.AllDirectories).Order())
                .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'));

    /// <summary>Reads every sound once, so that errors show at startup and not during play.</summary>
    public void ValidateAll()
    {
        foreach (string path in Paths)
            Find(path);
    }

    /// <summary>The sound at a path such as "interface/click". A missing one is logged once and gives null.</summary>
    public Sound? Find(string path) => sounds.GetOrAdd(path, Read);

    /// <summary>
    /// Prepares all sounds in the background, so that none is late: effects are loaded, and music is rendered into the
    /// cache folder, from which it loads within milliseconds.
    /// </summary>
    public Task Preload(string cacheFolder)
    {
        cache.Folder = cacheFolder;
        return Task.Factory.StartNew(PrepareAll, TaskCreationOptions.LongRunning);
    }

    internal void Close() => queue.Close();

    private void PrepareAll()
    {
        Thread.CurrentThread.Priority = ThreadPriority.BelowNormal;
        try
        {
            foreach (var sound in Paths.Select(Find).OfType<Sound>().OrderBy(sound => sound.Seconds))
            {
                if (queue.IsClosed)
                    return;
                if (sound.IsMusic)
                    sound.FillCache();
                else
                    sound.Load();
            }
        }
        catch (ContentException exception)
        {
            Log.Error(exception.Message);
        }
    }

    private Sound? Read(string path)
    {
        string file = Path.Combine(folder ?? "", path + ".xml");
        if (folder != null && File.Exists(file))
            return new Sound(path, reader.Value.Read(file), queue, cache);

        Log.Warning($"there is no sound {path}");
        return null;
    }
}
