/*
 * Schedules the deactivation from Created, so changing the delay after that has no effect.
 */
namespace Marchwyn.UI;

/// <summary>Deactivates its object after a delay.</summary>
public sealed class GuiDisableObjectAfterTime : Component
{
    public float DisableObjectInSeconds { get; set; }

    protected override void Created() => CallLater(nameof(DisableObject), DisableObjectInSeconds);

    private void DisableObject() => Object.SetActive(false);
}
