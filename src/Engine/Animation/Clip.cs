namespace Marchwyn.Engine.Animation;

/// <summary>Moves, tints and switches parts of an object by key poses, and calls methods at key times.</summary>
public sealed class Clip
{
    public string Name { get; set; }
    public float Seconds { get; set; } = 1;
    public bool IsLooping { get; set; }
    public List<ClipTrack> Tracks { get; set; } = [];
    public List<ClipCall> Calls { get; set; } = [];
}
