namespace Marchwyn.UI;

/// <summary>The actions of the main screen's buttons.</summary>
public sealed class UIMainScreen : Component
{
    public void ActionOpenSettings() => MainUIController.Instance.OpenScreen(GameScreen.Settings);

    public void ActionOpenHeroes() => MainUIController.Instance.OpenScreen(GameScreen.Hero);
}
