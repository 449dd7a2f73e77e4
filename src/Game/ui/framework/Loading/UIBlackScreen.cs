namespace Marchwyn.UI;

/// <summary>The transition screen between scenes.</summary>
public sealed class UIBlackScreen : Component
{
    private const float FadeSeconds = 0.2f;
    private const float FadeOutDelay = 0.5f;
    private const float HoldSeconds = 0.4f;

    private Tween? fadeInOutTweener;

    public CanvasGroup CanvasGroup { get; set; }
    public Image Image { get; set; }
    public UILoadingText LoadingText { get; set; }

    /// <summary>Shown when entering a match.</summary>
    public SceneObject Logo { get; set; }

    /// <summary>Shown when leaving a match.</summary>
    public SceneObject RoundFinished { get; set; }

    /// <summary>Fades in for entering or leaving a match.</summary>
    public void Init(bool leaveGame)
    {
        Image.Object.SetActive(true);
        LoadingText.Init(leaveGame, false);
        ShowArt(leaveGame);
        KillTween();
        SetCanvasGroup(0);
        FadeIn();
    }

    public void FadeIn() => Fade(1, 0);

    public void FadeOut() => Fade(0, FadeOutDelay);

    public void KillTween()
    {
        fadeInOutTweener?.Stop();
        fadeInOutTweener = null;
    }

    public void SetCanvasGroup(float value)
    {
        CanvasGroup.Alpha = value;
        // blocks input only while it is mostly opaque
        CanvasGroup.TakesInput = value > 0.5f;
    }

    /// <summary>
    /// Fades in and out again on the return to the main screen, unless another fade starts meanwhile.
    /// </summary>
    public IEnumerator<Wait> PlayFadeInOutAnimation()
    {
        Image.Object.SetActive(true);
        Fade(1, 0);
        var startedFade = fadeInOutTweener;
        yield return Wait.Seconds(HoldSeconds);
        if (startedFade == fadeInOutTweener)
            Fade(0, 0);
    }

    protected override void Enabled()
    {
        SetCanvasGroup(0);
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        LogoAnimationCanvas.OnLogoAnimationInIdle += FadeOut;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        MainUIController.OnSceneLoaded += FadeOut;
        MainUIController.OnGoBackToMainMenu += HandleOnGoBackToMainMenu;
    }

    protected override void Disabled()
    {
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        LogoAnimationCanvas.OnLogoAnimationInIdle -= FadeOut;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        MainUIController.OnSceneLoaded -= FadeOut;
        MainUIController.OnGoBackToMainMenu -= HandleOnGoBackToMainMenu;
    }

    private void Fade(float alpha, float delay)
    {
        KillTween();
        fadeInOutTweener = Tweens.Value(this, () => CanvasGroup.Alpha, SetCanvasGroup, alpha, FadeSeconds).Delay(delay);
        if (alpha == 0)
            fadeInOutTweener.OnEnd(() => Image.Object.SetActive(false));
    }

    private void ShowArt(bool isRoundFinished)
    {
        RoundFinished.SetActive(isRoundFinished);
        Logo.SetActive(!isRoundFinished);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn) => FadeOut();

    private void HandleOnGoBackToMainMenu() => StartRoutine(PlayFadeInOutAnimation());

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.MatchResultLiveMission)
            return;
        var previous = MainUIController.Instance.PreviousGameScreen;
        bool loadsSlowly =
            gameScreen
            is GameScreen.Shop
                or GameScreen.Hero
                or GameScreen.SkillCardMenu
                or GameScreen.League
                or GameScreen.Quest
                or GameScreen.OpenChest;
        if (previous == GameScreen.MainScreen || loadsSlowly)
        {
            Image.Object.SetActive(true);
            ShowArt(false);
            FadeIn();
        }
        if (previous == GameScreen.Battle)
            ShowArt(true);
        LoadingText.Init(false, gameScreen == GameScreen.Battle);
    }
}
