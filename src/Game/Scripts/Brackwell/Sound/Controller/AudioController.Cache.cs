/*
 * Finds the clip for a sound id, from memory if the cache is on and holds it, else from the
 * resources by the path in the sound's row. LoadAudioClip is the centre: it looks up, loads, and
 * lets MakeRoomInCache drop the entry with the oldest LastPlaytime before it adds the new one.
 * PreCacheAudioClips fills the same dictionary ahead of time and raises CacheSize if the clips
 * reach it.
 */
namespace Marchwyn.Brackwell.Sound;

using Marchwyn.Engine.Audio;

// The most recently requested clips, by id.
public sealed partial class AudioController
{
    private readonly Dictionary<SoundId, CachedAudioClip> audioClipCache = [];

    public bool UseAudioClipCache { get; set; }
    public bool DoPreCacheAudioClips { get; set; }
    public int CacheSize { get; set; } = 30;
    public bool DebugOutput { get; set; }

    public override Sound? GetAudioClip(SoundId soundId) => LoadAudioClip(soundId);

    public void AddAudioClipToCache(SoundId soundId, Sound clip)
    {
        // Doesn't check CacheSize: LoadAudioClip makes room first, and pre-caching adjusts the
        // size afterwards. A clip already cached under the id stays, and its time is not renewed.
        if (!audioClipCache.TryAdd(soundId, new(soundId, clip) { LastPlaytime = Time.Now }))
            DebugController.LogWarning($"Unable to Add Sound '{soundId}' to Sound-Cache, it's already cached!");
        else if (DebugOutput)
            DebugController.Log(
                $"New AudioClip '{soundId}' cached, new Cache-Size: ({audioClipCache.Count}/{CacheSize})"
            );
    }

    public void RemoveAudioClipFromCache(SoundId soundId)
    {
        if (DebugOutput)
            DebugController.Log($"Sound-Cache full, removing longest time not used AudioClip {soundId}");
        if (!audioClipCache.Remove(soundId))
            DebugController.LogWarning($"Unable to Remove Sound '{soundId}' from Sound-Cache, it's not cached!");
    }

    public SoundId? GetLongestNotPlayedSoundId() => audioClipCache.Values.MinBy(static entry => entry.LastPlaytime)?.Id;

    public void PreCacheAudioClips()
    {
        foreach (
            var row in SoundEffectGroups.SelectMany(static group => group.Sounds).Where(static row => row.PreCacheSound)
        )
        {
            if (LoadAudioClipFromResources(row.Path) is { } clip)
                AddAudioClipToCache(row.Id, clip);
            else
                DebugController.LogWarning(
                    $"Unable to Cache Sound '{row.UniqueName}' with id {row.UniqueSoundId}, "
                        + "nothing found on defined path!"
                );
        }
        int count = audioClipCache.Count;
        if (DebugOutput)
            DebugController.Log($"{count} AudioClips have been Pre-Cached!");
        if (count < CacheSize)
            return;
        if (DebugOutput)
            DebugController.Log(
                $"Pre-Caching AudioClips exceeded set max CacheSize of {CacheSize} with a total of {count} entries. "
                    + "Size increased by 20% for now!"
            );
        // With 40 clips the size becomes 48, so the next eight sounds push out no pre-cached clip.
        // A count equal to CacheSize raises it too.
        CacheSize = (int)Math.Round(count * 1.2);
    }

    [PublicAPI]
    public void ClearWholeAudioClipCache()
    {
        foreach (var entry in audioClipCache.Values)
            entry.Clip.Unload();
        audioClipCache.Clear();
    }

    private Sound? LoadAudioClip(SoundId soundId)
    {
        if (UseAudioClipCache && audioClipCache.TryGetValue(soundId, out var cached))
        {
            // A request counts as use, whether or not the clip is then played; this moves it to
            // the back of the line for removal.
            cached.LastPlaytime = Time.Now;
            return cached.Clip;
        }
        if (FindPlayableRow(soundId) is not { } row)
            return null;

        var clip = LoadAudioClipFromResources(row.Path);
        // A missing file is not remembered, so each request tries to load it again.
        if (clip == null)
            DebugController.LogWarning($"Unable to play sound at path '{row.Path}', file not found!");
        else if (UseAudioClipCache && MakeRoomInCache())
            AddAudioClipToCache(soundId, clip);
        return clip;
    }

    private bool MakeRoomInCache()
    {
        if (audioClipCache.Count < CacheSize)
            return true;
        // Only an empty cache has no oldest entry, so this fails just with a CacheSize of 0 or
        // less; the clip is then returned without being cached.
        if (GetLongestNotPlayedSoundId() is not { } oldest)
        {
            DebugController.LogWarning("Error determining longest not played AudioClip, to add new Clip to cache!");
            return false;
        }
        RemoveAudioClipFromCache(oldest);
        return true;
    }

    private sealed record CachedAudioClip(SoundId Id, Sound Clip)
    {
        public float LastPlaytime { get; set; }
    }
}
