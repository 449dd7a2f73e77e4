namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Pointer;

/// <summary>Raises an event when it is clicked.</summary>
public sealed class Button : Control
{
    public event Action? Click;

    /// <summary>Simulates a click; does nothing while the button isn't usable.</summary>
    public void Press()
    {
        if (IsUsable)
            SafeCall.Raise(this, Click);
    }

    protected internal override void PointerClicked(PointerEvent pointer)
    {
        base.PointerClicked(pointer);
        Press();
    }
}
