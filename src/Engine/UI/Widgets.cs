namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Controls;

/// <summary>The interface as game code uses it.</summary>
public static class Widgets
{
    private static WidgetSystem System => World.Current.Widgets;

    /// <summary>Whether a widget keeps the pointer from the battlefield.</summary>
    public static bool IsPointerOver => System.IsTouched;

    /// <summary>The button, toggle, slider or field that was pressed last; null after a press beside all of them.</summary>
    public static SceneObject? Selected
    {
        get => System.Selected;
        set => System.Selected = value;
    }

    /// <summary>Letters go into a field now, so keys mean nothing else.</summary>
    public static bool IsTyping => System.Selected?.Get<InputField>() is { IsRunning: true, IsUsable: true };

    /// <summary>Where a place on the interface's plane lies on the screen, in pixels from the upper left.</summary>
    public static Vector2 ToScreen(Vector3 place) => System.View.ToPixels(place);

    /// <summary>The place on the interface's plane below a point of the screen.</summary>
    public static Vector3 FromScreen(Vector2 pixels) => System.View.RayThrough(pixels).Origin with { Z = 0 };
}
