namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

public sealed partial class SceneObject
{
    private InterpolatedObject? interpolated;

    /// <summary>
    /// For objects that move in the fixed step: draws them interpolated between their last two positions.
    /// </summary>
    public bool IsInterpolated
    {
        get => interpolated is not null;
        set
        {
            if (IsInterpolated == value)
                return;
            if (interpolated is { } old)
                World.Interpolator.Remove(old);
            interpolated = value ? World.Interpolator.Add(this) : null;
        }
    }

    /// <summary>
    /// Call after a teleport: disables interpolation until the next fixed step. Activation and reparenting do this
    /// automatically.
    /// </summary>
    public void SkipInterpolation()
    {
        if (interpolated is not null)
            interpolated.PreviousPosition = null;
    }
}
