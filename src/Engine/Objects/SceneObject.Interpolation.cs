namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

public sealed partial class SceneObject
{
    private Glide? glide;

    /// <summary>
    /// For objects that move in the fixed step: draws them interpolated between their last two positions.
    /// </summary>
    public bool IsSmooth
    {
        get => glide is not null;
        set
        {
            if (IsSmooth == value)
                return;
            if (glide is { } old)
                World.Smoothing.Remove(old);
            glide = value ? World.Smoothing.Add(this) : null;
        }
    }

    /// <summary>
    /// Call after a teleport: disables interpolation until the next fixed step. Activation and reparenting do this
    /// automatically.
    /// </summary>
    public void SkipSmoothing()
    {
        if (glide is not null)
            glide.Last = null;
    }
}
