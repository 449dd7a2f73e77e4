namespace Marchwyn.Network;

/// <summary>Toggles the network debug panel with F3 in debug builds.</summary>
public sealed class NetworkPanelKey : Component
{
    private const string Key = "F3";

    public SceneObject Panel { get; set; }

    protected override void Frame()
    {
        if (DebugController.Verbose && World.Current.Input.WasKeyPressed(Key))
            Panel.SetActive(!Panel.IsActive);
    }
}
