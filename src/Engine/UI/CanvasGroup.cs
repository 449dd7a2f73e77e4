namespace Marchwyn.Engine.UI;

using Marchwyn.Engine.UI.Drawing;

/// <summary>Controls the opacity and input of all widgets on and below its object.</summary>
public sealed class CanvasGroup : Widget
{
    public float Alpha { get; set; } = 1;

    /// <summary>False disables the controls below, which still block the pointer.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>False lets pointer input pass through.</summary>
    public bool TakesInput { get; set; } = true;

    internal override void ModifyState(ref InheritedState state)
    {
        state.Alpha *= Math.Clamp(Alpha, 0, 1);
        state.IsInteractable &= IsInteractable;
        state.TakesInput &= TakesInput;
    }
}
