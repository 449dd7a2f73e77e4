/*
 * Rewrites the text again and again in verbose mode, so a change of master shows up by itself;
 * otherwise it switches its own object off.
 */
namespace Marchwyn.UI;

/// <summary>Shows whether this client is the master.</summary>
public sealed class GuiDebug : Component
{
    public Text IsMasterClientValue { get; set; }

    protected override void Enabled()
    {
        if (DebugController.Verbose)
            CallRepeatedly(nameof(ShowMaster), 0, 1);
        else
            Object.SetActive(false);
    }

    protected override void Disabled() => CancelCalls();

    private void ShowMaster() => IsMasterClientValue.Value = Multiplayer.Client.IsMaster.ToString();
}
