namespace Marchwyn.Engine.Rendering.Puppets;

/// <summary>One movement of a puppet: how long it takes and how each part stands in each frame.</summary>
public sealed class PuppetAnimation
{
    public const float SecondsPerFrame = 0.0762f;

    private readonly IReadOnlyDictionary<string, PoseTrack> tracks;

    public PuppetAnimation(
        string name,
        int frameCount,
        bool loops,
        IReadOnlyList<string> views,
        IReadOnlyDictionary<string, PoseTrack> tracks
    )
    {
        Name = name;
        FrameCount = frameCount;
        Loops = loops;
        Views = views;
        this.tracks = tracks;
    }

    public string Name { get; }
    public int FrameCount { get; }
    public bool Loops { get; }

    /// <summary>From where the figure is seen, best first; a puppet takes the first one that it has parts for.</summary>
    public IReadOnlyList<string> Views { get; }

    public float Seconds => FrameCount * SecondsPerFrame;

    public PartPose PoseOf(string part, int frame) =>
        tracks.TryGetValue(part, out var track) ? track.At(frame) : PartPose.Rest;
}
