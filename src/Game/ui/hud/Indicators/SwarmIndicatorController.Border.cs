namespace Marchwyn.UI;

// The border band on which indicators sit. Screen positions are canvas units from the bottom left corner.
public sealed partial class SwarmIndicatorController
{
    private const int BorderOffset = 50;
    private const int EmojiBorderFactor = 3;

    /// <summary>Indicators stay below this object.</summary>
    public Rect TopBorderHelper { get; set; }

    /// <summary>The border band grows with the scale of the indicator that was placed last.</summary>
    public bool AdjustPositionToScale { get; set; }

    // the canvas is larger than 1920 × 1080 in windows of another shape
    private Vector2 ScreenSize => Object.Rect.Max - Object.Rect.Min;

    public bool IsWithingCameraBounds(Vector3 worldPosition) =>
        Camera.Main is { } camera
        && IsWithingCameraBounds(GetScreenFromViewportPoint(camera.ToViewport(worldPosition)));

    public bool IsWithingCameraBounds(Vector2 screenPosition) =>
        Vector2.Clamp(screenPosition, Vector2.Zero, ScreenSize) == screenPosition;

    public Vector2 GetScreenFromViewportPoint(Vector2 viewPortpoint) => viewPortpoint * ScreenSize;

    public TargetDirection GetOffscreenTargetDirection(Vector2 offscreenTargetPos, IndicatorType indicatorType)
    {
        var (min, max) = GetBounds(indicatorType);
        var (x, y) = (offscreenTargetPos.X, offscreenTargetPos.Y);
        return (Top: y > max.Y, Right: x > max.X, Bottom: y < min.Y, Left: x < min.X) switch
        {
            { Top: true, Right: true } => TargetDirection.TopRight,
            { Bottom: true, Right: true } => TargetDirection.BottomRight,
            { Bottom: true, Left: true } => TargetDirection.BottomLeft,
            { Top: true, Left: true } => TargetDirection.TopLeft,
            { Top: true } => TargetDirection.Top,
            { Right: true } => TargetDirection.Right,
            { Bottom: true } => TargetDirection.Bottom,
            { Left: true } => TargetDirection.Left,
            _ => TargetDirection.None,
        };
    }

    private float GetBorderOffset(IndicatorType indicatorType) =>
        BorderOffset
        * (AdjustPositionToScale ? IndicatorScaleFactor : 1)
        * (indicatorType == IndicatorType.EmojiReaction ? EmojiBorderFactor : 1);

    /// <summary>The area to which an indicator's centre is clamped.</summary>
    private (Vector2 Min, Vector2 Max) GetBounds(IndicatorType indicatorType)
    {
        var band = new Vector2(GetBorderOffset(indicatorType));
        return (band, ScreenSize with { Y = TopBorderHelper.Object.LocalPosition.Y } - band);
    }

    /// <summary>An indicator gives way only to older ones, so that two never push each other around.</summary>
    private Vector2 FindFreePlace(SwarmIndicator indicator, Vector2 point, (Vector2 Min, Vector2 Max) bounds)
    {
        Span<(Vector2 Min, Vector2 Max)> taken = stackalloc (Vector2, Vector2)[Object.ChildCount];
        int count = 0;
        for (int i = 0; Object.Child(i) != indicator.Object; i++)
        {
            if (Object.Child(i).Get<SwarmIndicator>() is not { IsRunning: true } older)
                continue;
            var distance = new Vector2(older.Footprint + indicator.Footprint);
            taken[count++] = (older.TargetPos - distance, older.TargetPos + distance);
        }
        return IndicatorObstacle.Avoid(Object, point, bounds, indicator.Radius, taken[..count]);
    }

    private bool WithinCameraArea(Vector2 screenPos, IndicatorType indicatorType)
    {
        var band = new Vector2(GetBorderOffset(indicatorType));
        return Vector2.GreaterThanAll(screenPos, band) && Vector2.LessThanAll(screenPos, ScreenSize - band);
    }
}
