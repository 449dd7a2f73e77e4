/*
 * Sends the player to the settings screen through MainUIController's screen switch.
 */
namespace Marchwyn.UI;

public sealed class UISettingsButton : Component
{
    public void ActionOpenSettings() => MainUIController.Instance.OpenScreen(GameScreen.Settings);
}
