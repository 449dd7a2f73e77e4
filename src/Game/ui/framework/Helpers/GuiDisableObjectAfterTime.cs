namespace Marchwyn.UI;

/// <summary>Takes its object away after some seconds.</summary>
public sealed class GuiDisableObjectAfterTime : Component
{
    public float DisableObjectInSeconds { get; set; }

    protected override void Created() => CallLater(nameof(DisableObject), DisableObjectInSeconds);

    private void DisableObject() => Object.SetActive(false);
}
