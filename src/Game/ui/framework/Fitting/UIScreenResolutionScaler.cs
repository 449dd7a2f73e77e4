namespace Marchwyn.UI;

/// <summary>Shrinks its object on wide screens, so that what was drawn for 1920 pixels fits.</summary>
public sealed class UIScreenResolutionScaler : Component
{
    private const float DrawnWidth = 1920;
    private const float WideFromRatio = 2;

    /// <summary>To whole hundredths.</summary>
    public bool IsRoundScale { get; set; }

    public void SetScreenScale()
    {
        var screen = World.Current.Input.ScreenSize;
        float scale = screen.X / screen.Y < WideFromRatio ? 1 : DrawnWidth / screen.X;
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
