namespace Marchwyn.UI;

/// <summary>Loops one animation of a unit in a widget.</summary>
public sealed class ClipPuppet : Component
{
    public string Unit { get; set; }
    public string Animation { get; set; } = "idle";

    protected override void Enabled() =>
        Object.GetRequired<FlipBook>().Play(World.Current.Sprites.Frames(Unit, Animation));
}
