namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.UI.Pointer;

/// <summary>
/// What a component hears when its object's widget, or one below that has no ears of its own, is touched. The release
/// always goes to what was pressed.
/// </summary>
public abstract partial class Component
{
    protected internal virtual void PointerPressed(Touch touch) { }

    protected internal virtual void PointerReleased(Touch touch) { }

    /// <summary>The finger is still down, but no longer on the object.</summary>
    protected internal virtual void PointerLeft(Touch touch) { }

    /// <summary>Back on the object, still down.</summary>
    protected internal virtual void PointerReturned(Touch touch) { }

    /// <summary>Pressed and released on the object, with no drag in between.</summary>
    protected internal virtual void PointerClicked(Touch touch) { }

    /// <summary>The finger has moved far enough to mean it.</summary>
    protected internal virtual void DragBegan(Touch touch) { }

    protected internal virtual void Dragged(Touch touch) { }

    protected internal virtual void DragEnded(Touch touch) { }

    /// <summary>Steps of the mouse wheel over the object, up is positive.</summary>
    protected internal virtual void WheelTurned(float steps) { }
}
