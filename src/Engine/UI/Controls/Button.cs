namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Pointer;

/// <summary>Does something when it is pressed and released.</summary>
public sealed class Button : Control
{
    public event Action? Click;

    /// <summary>Acts as if a player had clicked it; does nothing while it can't be used.</summary>
    public void Press()
    {
        if (IsUsable)
            Guard.Raise(this, Click);
    }

    protected internal override void PointerClicked(Touch touch) => Press();
}
