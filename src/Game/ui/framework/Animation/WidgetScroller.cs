namespace Marchwyn.UI;

/// <summary>Moves a widget horizontally across its parent and wraps around, as for clouds.</summary>
public sealed class WidgetScroller : Component
{
    /// <summary>Pixels a second to the right.</summary>
    public float Speed { get; set; } = 12;

    protected override void Frame()
    {
        var rect = Object.Rect;
        float limit = (Object.Parent!.Rect.Width + rect.Width) / 2; // a widget always has a parent
        var position = Object.LocalPosition;
        float x = position.X + Speed * Time.Delta;
        if (MathF.Abs(x) > limit && x > 0 == Speed > 0)
            x = -MathF.Sign(Speed) * limit;
        Object.LocalPosition = new Vector3(x, position.Y, position.Z);
    }
}
