namespace Marchwyn.Engine.UI;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;

/// <summary>A UI component that draws into its object's rectangle, lays it out or controls it.</summary>
public abstract class Widget : Component
{
    public Rect Rect => Object.Rect;

    /// <summary>False hides it, but it keeps its layout space and still receives input.</summary>
    public bool IsVisible { get; set; } = true;

    /// <summary>The widget with the highest priority supplies the object's preferred size; 0 = no preference.</summary>
    internal virtual int SizePriority => 0;

    internal virtual float PreferredWidth() => 0;

    internal virtual float PreferredHeight(float width) => 0;

    /// <summary>Modifies the state for this object and its descendants.</summary>
    internal virtual void ModifyState(ref InheritedState state) { }

    /// <summary>Modifies the state for the descendants only.</summary>
    internal virtual void ModifyChildState(ref InheritedState state) { }

    internal virtual void Draw(WidgetDrawContext context) { }

    /// <summary>Whether it blocks pointer input to what is behind it.</summary>
    internal virtual bool BlocksPointer => false;
}
