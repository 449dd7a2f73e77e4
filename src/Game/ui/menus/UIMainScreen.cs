namespace Marchwyn.UI;

/// <summary>What the buttons of the main screen lead to.</summary>
public sealed class UIMainScreen : Component
{
    public void ActionOpenSettings() => MainUIController.Instance.OpenScreen(GameScreen.Settings);

    public void ActionOpenHeroes() => MainUIController.Instance.OpenScreen(GameScreen.Hero);
}
