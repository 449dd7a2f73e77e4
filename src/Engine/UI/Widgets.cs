namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>UI state and coordinate conversions of the current world.</summary>
public static class Widgets
{
    private static WidgetSystem System => World.Current.Widgets;

    /// <summary>Whether the pointer is over a widget, so that the world below should ignore it.</summary>
    public static bool IsPointerOver => System.IsPointerOver;

    /// <inheritdoc cref="WidgetSystem.IsIgnoringPress"/>
    public static bool IsIgnoringPress => System.IsIgnoringPress;

    /// <summary>The control that was pressed last; null after a press outside all controls.</summary>
    public static SceneObject? Selected
    {
        get => System.Selected;
        set => System.Selected = value;
    }

    /// <summary>Converts a point on the UI plane to screen pixels from the upper left.</summary>
    [PublicAPI]
    public static Vector2 ToScreen(Vector3 position) => System.View.ToPixels(position);
}
