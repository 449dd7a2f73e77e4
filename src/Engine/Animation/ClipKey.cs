namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Tweening;

public sealed class ClipKey
{
    public float At { get; set; }

    /// <summary>A number, three numbers, a colour, true or false, or a sprite's name, as the track's value wants it.</summary>
    public string Value { get; set; }

    /// <summary>How the value comes to this key from the one before.</summary>
    public Ease Ease { get; set; } = Ease.InOutSine;
}
