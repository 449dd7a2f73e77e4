namespace Marchwyn.UI;

/// <summary>A settings panel whose close button leads to the main screen.</summary>
public class GuiSettingsMenu : Component
{
    public void ActionClose() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
}
