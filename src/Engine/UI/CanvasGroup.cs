namespace Marchwyn.Engine.UI;

using Marchwyn.Engine.UI.Drawing;

/// <summary>Fades everything below its object and takes it out of the pointer's reach.</summary>
public sealed class CanvasGroup : Widget
{
    public float Alpha { get; set; } = 1;

    /// <summary>False: buttons and other controls below are switched off, but still hold off the pointer.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>False: the pointer passes through to what lies behind.</summary>
    public bool TakesInput { get; set; } = true;

    internal override void Shape(ref Inherited look)
    {
        look.Alpha *= Math.Clamp(Alpha, 0, 1);
        look.IsInteractable &= IsInteractable;
        look.TakesInput &= TakesInput;
    }
}
