namespace Marchwyn.Engine.Animation;

public sealed class AnimationState
{
    public string Name { get; set; }

    /// <summary>The clip that plays in this state; null plays nothing.</summary>
    public string? Clip { get; set; }

    public float Speed { get; set; } = 1;
}
