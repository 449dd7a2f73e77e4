namespace Marchwyn.UI;

/// <summary>Lets taps through to screens that need the whole height.</summary>
public sealed class UITopBar : Component
{
    public CanvasGroup CanvasGroup { get; set; }
    public SceneObject GoSettingsBtn { get; set; }

    protected override void Enabled()
    {
        HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        bool isInWay =
            gameScreen is GameScreen.MatchResult or GameScreen.MatchResultLiveMission or GameScreen.OpenChest;
        CanvasGroup.TakesInput = !isInWay;
        if (isInWay || !TutorialController.Instance.IsInTutorial)
            GoSettingsBtn.SetActive(!isInWay);
    }
}
