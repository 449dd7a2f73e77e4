/*
 * Runs its check once, on creation and only on Android, so a later change of screen size is not
 * followed.
 */
namespace Marchwyn.UI;

/// <summary>Insets its rectangle on very wide phone screens, to avoid the notch.</summary>
public sealed class UINotchHandler : Component
{
    private const int MinWideRatio = 3;

    public float OffsetLeft { get; set; } = 80;
    public float OffsetRight { get; set; } = 80;

    public void CheckAndroidNotch()
    {
        var screen = World.Current.Input.ScreenSize;
        // Whole-number division: 3200 by 1000 gives 3 and is inset, 2400 by 1080 gives 2 and is
        // not.
        if ((int)screen.X / (int)screen.Y >= MinWideRatio)
            SetNotch();
    }

    public void SetNotch()
    {
        Object.Rect.LowerLeft = new Vector2(OffsetLeft, 0);
        Object.Rect.UpperRight = new Vector2(-OffsetRight, 0);
    }

    protected override void Created()
    {
        if (OperatingSystem.IsAndroid())
            CheckAndroidNotch();
    }
}
