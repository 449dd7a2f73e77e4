namespace Marchwyn.Engine.UI.Layout;

using System.Numerics;

public sealed partial class Rect
{
    /// <summary>The width that the rectangle requests in a row or column.</summary>
    internal float DesiredWidth => fitsWidth || size.X == 0 ? ContentWidth() : size.X;

    internal float DesiredHeight(float width) => fitsHeight || size.Y == 0 ? ContentHeight(width) : size.Y;

    private float ContentWidth() => FindSizingWidget()?.PreferredWidth() ?? size.X;

    private float ContentHeight(float width) => FindSizingWidget()?.PreferredHeight(width) ?? size.Y;

    /// <summary>
    /// The widget that supplies the preferred size: a layout container before a text, a text before an image.
    /// </summary>
    private Widget? FindSizingWidget()
    {
        Widget? best = null;
        for (int i = 0; i < Object.Components.Count; i++)
            if (
                Object.Components[i] is Widget { IsEnabled: true } widget
                && widget.SizePriority > (best?.SizePriority ?? 0)
            )
                best = widget;
        return best;
    }

    /// <summary>Converts a screen point to local space; null if the rectangle is seen edge-on.</summary>
    public Vector2? ToLocal(Vector2 screenPoint) => Object.World.Widgets.ScreenToLocal(Object, screenPoint);

    public bool Contains(Vector2 screenPoint) => ToLocal(screenPoint) is { } point && ContainsLocal(point);

    internal bool ContainsLocal(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;
}
