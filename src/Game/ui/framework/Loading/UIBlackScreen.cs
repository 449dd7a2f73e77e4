namespace Marchwyn.UI;

/// <summary>The transition screen between scenes.</summary>
public sealed class UIBlackScreen : Component
{
    private const float FadeSeconds = 0.2f;
    private const float FadeOutDelay = 0.5f;
    private const float HoldSeconds = 0.4f;

    /// <summary>The longest wait for the pictures of what stands behind it.</summary>
    private const float PictureSeconds = 3;

    private Tween? fadeInOutTweener;
    private Routine? uncovering;

    public CanvasGroup CanvasGroup { get; set; }
    public Image Image { get; set; }
    public UILoadingText LoadingText { get; set; }

    /// <summary>Shown when entering a match.</summary>
    public SceneObject Logo { get; set; }

    /// <summary>Stands in the logo's place while a match loads.</summary>
    public SceneObject? MatchPreview { get; set; }

    /// <summary>The bar for entering and leaving a match; menus load too fast for one.</summary>
    public SceneObject? LoadingBar { get; set; }

    /// <summary>Shown when leaving a match.</summary>
    public SceneObject RoundFinished { get; set; }

    /// <summary>Fades in for entering or leaving a match.</summary>
    public void Init(bool leaveGame)
    {
        Image.Object.SetActive(true);
        LoadingText.Init(leaveGame, false);
        // the menu lessons also leave for the main screen when they resume at the start, before any fight
        bool hasFought = leaveGame && MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;
        ShowArt(hasFought, isMatch: !leaveGame);
        LoadingBar?.SetActive(true);
        KillTween();
        SetCanvasGroup(0);
        FadeIn();
    }

    public void FadeIn() => Fade(1);

    /// <summary>Shows what is behind it, once that can be drawn.</summary>
    public void FadeOut()
    {
        KillTween();
        uncovering = StartRoutine(Uncover());
    }

    public void KillTween()
    {
        uncovering?.Stop();
        uncovering = null;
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
        Fade(1);
        var startedFade = fadeInOutTweener;
        yield return Wait.Seconds(HoldSeconds);
        if (startedFade == fadeInOutTweener)
            Fade(0);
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

    private IEnumerator<Wait> Uncover()
    {
        yield return Wait.Seconds(FadeOutDelay);
        for (float end = Time.Now + PictureSeconds; !World.Current.IsPictureComplete && Time.Now < end; )
            yield return Wait.NextFrame;
        uncovering = null;
        Fade(0);
    }

    private void Fade(float alpha)
    {
        KillTween();
        fadeInOutTweener = Tweens.Value(this, () => CanvasGroup.Alpha, SetCanvasGroup, alpha, FadeSeconds);
        if (alpha == 0)
            fadeInOutTweener.OnEnd(() => Image.Object.SetActive(false));
    }

    private void ShowArt(bool isRoundFinished, bool isMatch)
    {
        MatchPreview?.SetActive(isMatch);
        LoadingBar?.SetActive(isMatch || isRoundFinished);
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
            gameScreen == GameScreen.OpenChest
            || (
                MainUIController.Instance.IsMenu(gameScreen)
                && gameScreen is not (GameScreen.MainScreen or GameScreen.Settings)
            );
        if (previous == GameScreen.MainScreen || loadsSlowly)
        {
            Image.Object.SetActive(true);
            ShowArt(false, isMatch: gameScreen == GameScreen.Loading);
            FadeIn();
        }
        if (previous == GameScreen.Battle)
            ShowArt(true, isMatch: false);
        LoadingText.Init(false, gameScreen == GameScreen.Battle);
    }
}
