namespace Marchwyn.Engine.Rendering.Puppets;

/// <summary>A puppet's animation: its length and each part's pose in each frame.</summary>
public sealed class PuppetAnimation
{
    public const float SecondsPerFrame = 0.0762f;

    private readonly IReadOnlyDictionary<string, PoseTrack> tracks;

    public PuppetAnimation(
        string name,
        int frameCount,
        IReadOnlyList<string> views,
        IReadOnlyDictionary<string, PoseTrack> tracks
    )
    {
        Name = name;
        FrameCount = frameCount;
        Views = views;
        this.tracks = tracks;
    }

    public string Name { get; }
    public int FrameCount { get; }

    /// <summary>The preferred views, best first; a puppet uses the first that it has parts for.</summary>
    public IReadOnlyList<string> Views { get; }

    public PartPose PoseOf(string part, int frame) =>
        tracks.TryGetValue(part, out var track) ? track.Evaluate(frame) : PartPose.Rest;
}
