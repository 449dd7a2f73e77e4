namespace Marchwyn.UI;

/// <summary>A group of counters that is shown only on the screens where currency is spent.</summary>
public sealed class UiCurrencyBar : Component
{
    public void HandleOnGameScreenChanged(GameScreen gameScreen) =>
        Object.SetActive(gameScreen is GameScreen.Shop or GameScreen.Hero or GameScreen.SkillCardMenu);

    // it keeps listening while it is hidden
    protected override void Created() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;

    protected override void Destroyed() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
}
