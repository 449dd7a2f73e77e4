namespace Marchwyn.Engine.Animation;

/// <summary>Animates an object and its descendants with keyframes, and calls methods at given times.</summary>
public sealed class Clip
{
    public string Name { get; set; }
    public float Seconds { get; set; } = 1;
    public bool IsLooping { get; set; }
    public List<ClipTrack> Tracks { get; set; } = [];
    public List<ClipEvent> Events { get; set; } = [];
}
