namespace Marchwyn.UI;

/// <summary>Blocks input while a card is being upgraded.</summary>
public sealed class UpgradesInputBlocker : Component
{
    public static UpgradesInputBlocker Instance { get; private set; }

    public SceneObject? BlockerGo { get; set; }

    [PublicAPI]
    public void SetActive(bool isActive)
    {
        if (BlockerGo.Exists())
            BlockerGo.SetActive(isActive);
        else
            DebugController.LogError($"Unable to {(isActive ? "Enable" : "Disable")} InputBlocker, Go is null!");
    }

    protected override void Created() => Instance = this;
}
