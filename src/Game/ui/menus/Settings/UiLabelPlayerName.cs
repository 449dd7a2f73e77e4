/*
 * Keeps a text equal to the player's name while the component is enabled, by listening for a
 * loaded save and for a changed name.
 */
namespace Marchwyn.UI;

/// <summary>Shows the player's name.</summary>
public sealed class UiLabelPlayerName : Component
{
    public Text? TextPlayerName { get; set; }

    public void UpdatePlayerName(string playerName)
    {
        if (TextPlayerName is not null)
            TextPlayerName.Value = playerName;
    }

    protected override void Enabled()
    {
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        Player.OnPlayerNameChanged += UpdatePlayerName;
        // A save that was loaded before this subscription raised its event too early to be heard,
        // so the name is read at once.
        if (SaveController.Instance.SavegameLoaded)
            HandleOnSaveGameLoaded();
    }

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        Player.OnPlayerNameChanged -= UpdatePlayerName;
    }

    private void HandleOnSaveGameLoaded() => UpdatePlayerName(Player.Instance.PlayerName);
}
