namespace Marchwyn.UI;

/// <summary>From one screen to the next.</summary>
public sealed partial class MainUIController
{
    private const float FadeSeconds = 0.25f;

    public delegate void OnRefreshScreenHandler(GameScreen gameScreen, object? parameter, object? parameter2);

    /// <summary>The screen that is shown was asked for again. Whoever listens refreshes it himself, and it isn't opened anew.</summary>
    public static event OnRefreshScreenHandler? OnRefreshScreen;

    public delegate void OnSceneLoadedHandler();

    /// <summary>The screen that was asked for is there.</summary>
    public static event OnSceneLoadedHandler? OnSceneLoaded;

    public delegate void OnGoBackToMainMenuHandler();

    public static event OnGoBackToMainMenuHandler? OnGoBackToMainMenu;

    // requests wait for each other; the first one is being served
    private readonly List<object> requests = [];
    private Tween? backgroundFade;

    // the menus' frame
    public SceneObject PanelTopBar { get; set; }
    public SceneObject PanelButtonBar { get; set; }

    // one for each screen that stays loaded
    public SceneObject PanelMain { get; set; }
    public SceneObject PanelSettings { get; set; }
    public SceneObject PanelHeroes { get; set; }
    public SceneObject? PanelTasks { get; set; }
    public SceneObject? PanelSkills { get; set; }
    public SceneObject? PanelShop { get; set; }
    public SceneObject? PanelOpenChest { get; set; }
    public SceneObject? PanelLeague { get; set; }

    /// <summary>
    /// Shows another screen, at once unless one is just being opened. Requests are never dropped: each runs in full when
    /// its turn comes.
    /// </summary>
    public void OpenScreen(
        GameScreen gameScreen,
        object? parameter = null,
        object? parameter2 = null,
        object? parameter3 = null,
        object? parameter4 = null
    )
    {
        DebugController.Log($"OpenScreen() called, {currentGameScreen} -> {gameScreen}");
        StartRoutine(SwitchScreen(gameScreen, parameter, parameter2));
    }

    /// <summary>Whether there is such a screen yet.</summary>
    public bool CanOpen(GameScreen gameScreen) => PanelOf(gameScreen) is not null;

    public void OpenLeague() => OpenScreen(GameScreen.League);

    private IEnumerator<Wait> SwitchScreen(GameScreen gameScreen, object? parameter, object? parameter2)
    {
        object request = new();
        requests.Add(request);
        try
        {
            while (requests[0] != request)
                yield return Wait.NextFrame;
            if (gameScreen == currentGameScreen && OnRefreshScreen is { } refresh)
            {
                refresh(gameScreen, parameter, parameter2);
                yield break;
            }
            if (gameScreen == GameScreen.MainScreen && currentGameScreen != GameScreen.Loading)
                OnGoBackToMainMenu?.Invoke();
            ShowFrame(gameScreen != GameScreen.Battle);
            CloseScreens();
            CurrentGameScreen = gameScreen;
            if (gameScreen == GameScreen.MatchResult)
                yield return StartRoutine(LoadMatchResult(parameter, parameter2));
            else
                ShowScreen(gameScreen);
        }
        finally
        {
            // also when a step has failed: the menus must not freeze
            requests.Remove(request);
        }
    }

    private void ShowScreen(GameScreen gameScreen)
    {
        switch (gameScreen)
        {
            case GameScreen.Loading or GameScreen.Waiting or GameScreen.Battle:
                MainMenuPanel.SetActive(false);
                break;
            case var _ when PanelOf(gameScreen) is { } panel:
                MainMenuPanel.SetActive(true);
                PanelButtonBar.SetActive(gameScreen != GameScreen.OpenChest);
                panel.SetActive(true);
                OnSceneLoaded?.Invoke();
                break;
            default:
                DebugController.LogWarning($"No Screen of type '{gameScreen}' found!");
                break;
        }
    }

    private SceneObject? PanelOf(GameScreen gameScreen) =>
        gameScreen switch
        {
            GameScreen.MainScreen => PanelMain,
            GameScreen.Shop => PanelShop,
            GameScreen.Settings => PanelSettings,
            GameScreen.Hero => PanelHeroes,
            GameScreen.SkillCardMenu => PanelSkills,
            GameScreen.League => PanelLeague,
            GameScreen.Quest => PanelTasks,
            GameScreen.OpenChest => PanelOpenChest,
            _ => null,
        };

    private void CloseScreens()
    {
        DebugController.Log("CloseScreens");
        for (var screen = GameScreen.MainScreen; screen <= GameScreen.OpenChest; screen++)
            PanelOf(screen)?.SetActive(false);
        RemoveMatchResult();
    }

    /// <summary>The menus' background and bars, which give way to the battle.</summary>
    private void ShowFrame(bool isShown)
    {
        PanelTopBar.SetActive(isShown);
        PanelButtonBar.SetActive(isShown);
        backgroundFade?.Stop();
        if (isShown)
            Background.Object.SetActive(true);
        backgroundFade = Background
            .FadeTo(isShown ? 1 : 0, FadeSeconds)
            .OnEnd(() => Background.Object.SetActive(isShown));
    }
}
