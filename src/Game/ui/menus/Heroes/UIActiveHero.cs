namespace Marchwyn.UI;

/// <summary>The hero screen's way back to the battle button.</summary>
public sealed class UIActiveHero : Component
{
    public void ActionPlay() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen, false);
}
