namespace Marchwyn.UI;

/// <summary>Switching screens.</summary>
public sealed partial class MainUIController
{
    private const float FadeSeconds = 0.25f;

    public delegate void OnRefreshScreenHandler(GameScreen gameScreen, object? parameter, object? parameter2);

    /// <summary>
    /// Raised when the current screen is requested again. With a listener, the screen is not reopened.
    /// </summary>
    public static event OnRefreshScreenHandler? OnRefreshScreen;

    public delegate void OnSceneLoadedHandler();

    /// <summary>Raised when the requested screen is shown.</summary>
    public static event OnSceneLoadedHandler? OnSceneLoaded;

    public delegate void OnGoBackToMainMenuHandler();

    public static event OnGoBackToMainMenuHandler? OnGoBackToMainMenu;

    [PublicAPI]
    public static event Action? OnGoBackToPreviousScreen;

    // the queue of screen requests; the first one is running
    private readonly List<object> requests = [];
    private Tween? backgroundFade;

    // the bars around all screens
    public SceneObject PanelTopBar { get; set; }
    public SceneObject PanelButtonBar { get; set; }

    // one for each screen that stays loaded
    public SceneObject PanelMain { get; set; }
    public SceneObject PanelSettings { get; set; }
    public SceneObject PanelHeroes { get; set; }
    public SceneObject PanelTasks { get; set; }
    public SceneObject PanelSkills { get; set; }
    public SceneObject PanelShop { get; set; }
    public SceneObject PanelOpenChest { get; set; }
    public SceneObject PanelLeague { get; set; }

    /// <summary>
    /// Opens a screen. While another one is being opened the request is queued; requests are never dropped.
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

    public void OpenLeague() => OpenScreen(GameScreen.League);

    /// <summary>Whether the player can go to this screen at any time, and leave it again.</summary>
    public bool IsMenu(GameScreen gameScreen) => gameScreen != GameScreen.OpenChest && PanelOf(gameScreen) is not null;

    [PublicAPI]
    public void GoBackToMainMenuAfterJoinRoomFailed()
    {
        OpenScreen(GameScreen.MainScreen);
        UIFeedbackController.Instance.CloseFeedbackScreen();
    }

    [PublicAPI]
    public void GoBackToPreviousScreenAfterNativeAdFailed() => OnGoBackToPreviousScreen?.Invoke();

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
            ShowBackgroundAndBars(gameScreen != GameScreen.Battle);
            CloseScreens();
            CurrentGameScreen = gameScreen;
            if (gameScreen == GameScreen.MatchResult)
                yield return StartRoutine(LoadSceneAndInitScreen(SceneNames.MatchResult, parameter, parameter2));
            else
                ShowScreen(gameScreen, parameter);
        }
        finally
        {
            // also after an exception, or the queue would block for good
            requests.Remove(request);
        }
    }

    private void ShowScreen(GameScreen gameScreen, object? parameter)
    {
        switch (gameScreen)
        {
            case GameScreen.Loading:
                ShowLoadingScreen();
                break;
            case GameScreen.Waiting:
                ShowWaitingScreen();
                break;
            case GameScreen.Battle:
                ShowBattleScreen();
                break;
            case var _ when PanelOf(gameScreen) is { } panel:
                MainMenuPanel.SetActive(true);
                PanelButtonBar.SetActive(gameScreen != GameScreen.OpenChest);
                if (gameScreen == GameScreen.OpenChest)
                    panel.GetRequired<UIOpenChest>().Init(parameter as Chest);
                else
                    panel.SetActive(true);
                if (gameScreen == GameScreen.SkillCardMenu)
                    panel.GetRequired<UISkillCardMenu>().InitScreen(parameter);
                else if (gameScreen == GameScreen.Settings)
                    panel.GetRequired<UIStatisticsScreen>().InitScreen(parameter);
                else if (gameScreen == GameScreen.Shop)
                    panel.GetRequired<UIShop>().InitScreen(parameter);
                CallSceneLoadEvent();
                break;
            default:
                DebugController.LogWarning($"No Screen of type '{gameScreen}' found!");
                break;
        }
    }

    private void ShowLoadingScreen() => MainMenuPanel.SetActive(false);

    private void ShowWaitingScreen() => MainMenuPanel.SetActive(false);

    private void ShowBattleScreen()
    {
        // not before the match is there: who has to start again, because his friends' room is in use, isn't asked twice
        unrepairedCards.Clear();
        goesWithout = default;
        MainMenuPanel.SetActive(false);
        ShowBackgroundAndBars(false);
    }

    private void CallSceneLoadEvent() => OnSceneLoaded?.Invoke();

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
        isPlayPanelShown = false;
        foreach (var screen in Enum.GetValues<GameScreen>())
            PanelOf(screen)?.SetActive(false);
        RemoveScreenAndDestroyScene(ref panelMatchResult, SceneNames.MatchResult);
    }

    /// <summary>Shows or hides the menus' background and bars.</summary>
    private void ShowBackgroundAndBars(bool isShown)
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
