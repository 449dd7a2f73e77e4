namespace Marchwyn.UI;

/// <summary>Scales its object down on wide screens, so that a layout for 1920 pixels fits.</summary>
public sealed class UIScreenResolutionScaler : Component
{
    private const float ReferenceWidth = 1920;
    private const float MinWideRatio = 2;

    /// <summary>Rounds the scale to two decimals.</summary>
    public bool IsRoundScale { get; set; }

    public void SetScreenScale()
    {
        var screen = World.Current.Input.ScreenSize;
        float scale = screen.X / screen.Y < MinWideRatio ? 1 : ReferenceWidth / screen.X;
        if (IsRoundScale)
            scale = MathF.Round(scale * 100) / 100;
        Object.LocalScale = new Vector3(scale, scale, 1);
    }

    protected override void Enabled()
    {
        World.Current.Input.ScreenChanged += SetScreenScale;
        SetScreenScale();
    }

    protected override void Disabled() => World.Current.Input.ScreenChanged -= SetScreenScale;
}
