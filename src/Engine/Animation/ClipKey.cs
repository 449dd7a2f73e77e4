namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Tweening;

public sealed class ClipKey
{
    public float At { get; set; }

    /// <summary>A number, three numbers, a colour, true or false, or a sprite name, depending on the track.</summary>
    public string Value { get; set; }

    /// <summary>The easing from the previous key to this one.</summary>
    public Ease Ease { get; set; } = Ease.InOutSine;
}
