namespace Marchwyn.Brackwell.Sound;

/// <summary>What the control on the same object plays instead of the usual click.</summary>
public abstract class ButtonSound : Component
{
    public float Delay { get; set; }

    internal abstract void Play();
}
