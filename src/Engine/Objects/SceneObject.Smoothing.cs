namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

public sealed partial class SceneObject
{
    private Glide? glide;

    /// <summary>Moves in the fixed step, and is drawn between its last two places.</summary>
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
    /// For a jump: until the next step the object is drawn where it stands, without a glide. One that appears or gets
    /// another parent does so by itself.
    /// </summary>
    public void SkipSmoothing()
    {
        if (glide is not null)
            glide.Last = null;
    }
}
