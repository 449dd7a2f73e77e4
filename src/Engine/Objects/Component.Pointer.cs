namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// Pointer hooks. They receive events for the object's widget, and for descendants that have no listener of their own.
/// The release always goes to the pressed object.
/// </summary>
public abstract partial class Component
{
    protected internal virtual void PointerPressed(PointerEvent pointer) { }

    protected internal virtual void PointerReleased(PointerEvent pointer) { }

    /// <summary>The pointer has left the object while still down.</summary>
    protected internal virtual void PointerLeft(PointerEvent pointer) { }

    /// <summary>The pointer has re-entered the object while still down.</summary>
    protected internal virtual void PointerReturned(PointerEvent pointer) { }

    /// <summary>Pressed and released on the object, with no drag in between.</summary>
    protected internal virtual void PointerClicked(PointerEvent pointer) { }

    /// <summary>The pointer has moved past the drag threshold.</summary>
    protected internal virtual void DragBegan(PointerEvent pointer) { }

    protected internal virtual void Dragged(PointerEvent pointer) { }

    protected internal virtual void DragEnded(PointerEvent pointer) { }

    /// <summary>Steps of the mouse wheel over the object, up is positive.</summary>
    protected internal virtual void WheelScrolled(float steps) { }
}
