namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;

/// <summary>The screen size for which images are baked.</summary>
internal sealed class BakeResolution
{
    /// <summary>Up to this relative difference, images are stretched instead of rebaked.</summary>
    private const float Tolerance = 0.03f;

    /// <summary>
    /// How long a new size must be stable, so that nothing is rebaked while the window is being resized.
    /// </summary>
    private const float SettleSeconds = 0.25f;

    private Vector2 baked;
    private Vector2 last;
    private float stableSeconds = SettleSeconds;

    /// <summary>Whether the window is being resized.</summary>
    public bool IsChanging => stableSeconds < SettleSeconds;

    /// <summary>Screen pixels per reference pixel.</summary>
    public float GetScale(PageGroup group) => group == PageGroup.Interface ? InterfaceScale(baked) : baked.Y / 1080;

    /// <summary>Returns true when the bake resolution has changed.</summary>
    public bool Update(Vector2 screen, float seconds)
    {
        if (baked == default)
        {
            baked = last = screen;
            return true;
        }
        stableSeconds = screen == last ? stableSeconds + seconds : 0;
        last = screen;
        if (IsChanging || (IsClose(screen.Y, baked.Y) && IsClose(InterfaceScale(screen), InterfaceScale(baked))))
            return false;
        baked = screen;
        return true;
    }

    private static bool IsClose(float a, float b) => Math.Abs(a / b - 1) < Tolerance;

    /// <summary>The interface is scaled so that 1920 × 1080 fits on the screen.</summary>
    private static float InterfaceScale(Vector2 screen) => Math.Min(screen.X / 1920, screen.Y / 1080);
}
