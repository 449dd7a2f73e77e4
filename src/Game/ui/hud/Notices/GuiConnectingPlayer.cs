namespace Marchwyn.UI;

/// <summary>Names a player who is connecting.</summary>
public sealed class GuiConnectingPlayer : Component
{
    public Text ConnectingPlayerNameText { get; set; }

    [PublicAPI]
    public void Init(string playerName) => ConnectingPlayerNameText.Value = playerName;
}
