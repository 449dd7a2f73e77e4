namespace Marchwyn.Engine.Rendering;

/// <summary>What the frames of one unit share.</summary>
internal sealed class PoseSet
{
    /// <summary>The frame that was baked first. It stands in where a unit's right one isn't there yet.</summary>
    public Sprite? Finished { get; set; }

    public bool IsRequested { get; set; }
}
