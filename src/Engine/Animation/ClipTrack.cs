namespace Marchwyn.Engine.Animation;

/// <summary>
/// Animates one property: <c>position</c>, <c>rotation</c>, <c>scale</c>, <c>active</c> or <c>Component.Member</c>.
/// </summary>
public sealed class ClipTrack
{
    /// <summary>The path from the animated object to the target; empty for the object itself.</summary>
    public string Path { get; set; } = "";

    public string Property { get; set; }
    public List<ClipKey> Keys { get; set; } = [];
}
