namespace Marchwyn.Network;

/// <summary>F3 shows developers the state of the network, and hides it again.</summary>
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
