/*
 * Chooses how the canvas on the same object fits the screen, once on enabling and again after each
 * screen change.
 */
namespace Marchwyn.UI;

/// <summary>Fits its canvas by width, or by height on wide screens.</summary>
public sealed class UISetCanvasScalerMatch : Component
{
    private const float MinWideRatio = 2;

    public void SetCanvasScaler()
    {
        var screen = World.Current.Input.ScreenSize;
        // 1920 by 1080 gives about 1.78 and fits by width; 2400 by 1080 gives about 2.22 and fits
        // by height, as does exactly 2.
        Object.GetRequired<Canvas>().Fit = screen.X / screen.Y < MinWideRatio ? CanvasFit.Width : CanvasFit.Height;
    }

    protected override void Enabled()
    {
        World.Current.Input.ScreenChanged += SetCanvasScaler;
        SetCanvasScaler();
    }

    protected override void Disabled() => World.Current.Input.ScreenChanged -= SetCanvasScaler;
}
