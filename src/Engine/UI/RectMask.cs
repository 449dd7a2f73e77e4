namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.UI.Drawing;

/// <summary>Clips its descendants to its rectangle.</summary>
public sealed class RectMask : Widget
{
    internal static void ClipTo(SceneObject obj, ref InheritedState state)
    {
        var view = state.List.View;
        var (right, up) = WidgetDrawContext.GetScreenAxes(obj, view);
        var position = view.ToPixels(obj.Position) + state.Shift;
        var a = position + right * obj.Rect.Min.X + up * obj.Rect.Min.Y;
        var b = position + right * obj.Rect.Max.X + up * obj.Rect.Max.Y;
        var (min, max) = (Vector2.Min(a, b), Vector2.Max(a, b));
        var box = new ClipRect((int)MathF.Round(min.X), (int)MathF.Round(min.Y), 0, 0);
        box = box with { Width = (int)MathF.Round(max.X) - box.X, Height = (int)MathF.Round(max.Y) - box.Y };
        state.Clip = state.Clip is { } outer ? box.Intersect(outer) : box;
    }

    internal override void ModifyChildState(ref InheritedState state) => ClipTo(Object, ref state);
}
