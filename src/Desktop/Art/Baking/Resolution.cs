namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;

/// <summary>For how large a screen pictures are baked.</summary>
internal sealed class Resolution
{
    /// <summary>Up to such a difference pictures are stretched a little rather than baked anew.</summary>
    private const float Tolerance = 0.03f;

    /// <summary>Somebody who drags a window's corner lets go first.</summary>
    private const float SettleSeconds = 0.25f;

    private Vector2 baked;
    private Vector2 last;
    private float standing = SettleSeconds;

    /// <summary>Somebody drags the window's corner right now.</summary>
    public bool IsChanging => standing < SettleSeconds;

    /// <summary>The screen's pixels in one pixel of 1920 × 1080.</summary>
    public float ScaleOf(PageGroup group) => group == PageGroup.Interface ? InterfaceScale(baked) : baked.Y / 1080;

    /// <summary>True when from now on pictures are to be baked for another size.</summary>
    public bool Follow(Vector2 screen, float seconds)
    {
        if (baked == default)
        {
            baked = last = screen;
            return true;
        }
        standing = screen == last ? standing + seconds : 0;
        last = screen;
        if (IsChanging || (IsClose(screen.Y, baked.Y) && IsClose(InterfaceScale(screen), InterfaceScale(baked))))
            return false;
        baked = screen;
        return true;
    }

    private static bool IsClose(float a, float b) => Math.Abs(a / b - 1) < Tolerance;

    /// <summary>The interface follows the width, on very wide screens the height.</summary>
    private static float InterfaceScale(Vector2 screen) => screen.X < 2 * screen.Y ? screen.X / 1920 : screen.Y / 1080;
}
