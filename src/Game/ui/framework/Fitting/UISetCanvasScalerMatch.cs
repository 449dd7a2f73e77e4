namespace Marchwyn.UI;

/// <summary>Keeps its canvas as wide as it was drawn, or on wide screens as high.</summary>
public sealed class UISetCanvasScalerMatch : Component
{
    private const float WideFromRatio = 2;

    public void SetCanvasScaler()
    {
        var screen = World.Current.Input.ScreenSize;
        Object.Need<Canvas>().Fit = screen.X / screen.Y < WideFromRatio ? CanvasFit.Width : CanvasFit.Height;
    }

    protected override void Enabled()
    {
        World.Current.Input.ScreenChanged += SetCanvasScaler;
        SetCanvasScaler();
    }

    protected override void Disabled() => World.Current.Input.ScreenChanged -= SetCanvasScaler;
}
