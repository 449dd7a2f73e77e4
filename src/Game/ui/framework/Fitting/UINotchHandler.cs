namespace Marchwyn.UI;

/// <summary>Keeps its rectangle away from the edges of a phone's very wide screen, where the camera may be.</summary>
public sealed class UINotchHandler : Component
{
    private const int WideFromRatio = 3;

    public float OffsetLeft { get; set; } = 80;
    public float OffsetRight { get; set; } = 80;

    public void CheckAndroidNotch()
    {
        var screen = World.Current.Input.ScreenSize;
        if ((int)screen.X / (int)screen.Y >= WideFromRatio)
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
