namespace Marchwyn.Engine.Animation;

/// <summary>One value of one part: <c>position</c>, <c>rotation</c>, <c>scale</c>, <c>active</c> or <c>Component.Member</c>.</summary>
public sealed class ClipTrack
{
    /// <summary>The way from the animated object to the part; empty for the object itself.</summary>
    public string Part { get; set; } = "";

    public string What { get; set; }
    public List<ClipKey> Keys { get; set; } = [];
}
