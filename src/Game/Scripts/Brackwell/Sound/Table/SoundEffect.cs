namespace Marchwyn.Brackwell.Sound;

/// <summary>One row of the sound table: the clip, volume and chance of a <see cref="SoundId"/>.</summary>
public sealed class SoundEffect
{
    /// <summary>Decides the source and the mixer group.</summary>
    public enum SoundType
    {
        Effect = 0,
        Ui = 1,
        MainMusic = 2,
        BattleMusic = 3,
    }

    public string UniqueName { get; set; } = "";
    public uint UniqueSoundId { get; set; }
    public SoundType Type { get; set; }
    public bool PreCacheSound { get; set; }

    /// <summary>The chance that a request is played, 0 to 1.</summary>
    public float PlayProbability { get; set; } = 1;
    public float VolumeScale { get; set; } = 1;

    /// <summary>A request is dropped when the last play is not this long ago.</summary>
    public float MinReplaySeconds { get; set; }

    /// <summary>The clip's path below content/sounds.</summary>
    public string Path { get; set; }

    /// <summary>The game time of the last one-shot.</summary>
    public float? LastPlayTime { get; internal set; }

    public SoundId Id => (SoundId)UniqueSoundId;

    public bool MinReplayTimePassed(float seconds) =>
        LastPlayTime is not { } last || Time.Now - last >= Math.Max(seconds, MinReplaySeconds);

    public string GetDetails() => $"UniqueName: {UniqueName}\nUniqueSoundId: {UniqueSoundId}({Id}\nSoundType: {Type}\n";
}
