/*
 * Describes a method call that ClipPlayer sends when playback reaches At, in seconds.
 */
namespace Marchwyn.Engine.Animation;

public sealed class ClipEvent
{
    public float At { get; set; }
    public string Method { get; set; }
    public string? Argument { get; set; }
}
