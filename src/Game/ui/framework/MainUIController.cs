/*
 * Keeps the current and the previous screen and announces changes through static events.
 * OpenScreen assigns CurrentGameScreen, whose setter raises OnGameScreenChanged, and then raises
 * OnSceneLoaded unless the screen is one of four exceptions. UIBlackScreen covers the view on the
 * first event and fades out on the second, so their order matters.
 */
namespace Marchwyn.UI;

/// <summary>Shows one screen of the menus at a time.</summary>
public sealed partial class MainUIController : Component
{
    public delegate void OnGameScreenChangedHandler(GameScreen gameScreen);

    public static event OnGameScreenChangedHandler? OnGameScreenChanged;

    public delegate void OnSceneLoadedHandler();

    /// <summary>The screen that was asked for is there.</summary>
    public static event OnSceneLoadedHandler? OnSceneLoaded;

    private GameScreen currentGameScreen;

    public static MainUIController Instance { get; private set; }

    public GameScreen PreviousGameScreen { get; set; }

    public GameScreen CurrentGameScreen
    {
        get => currentGameScreen;
        set
        {
            // Setting the same screen again raises no event and keeps PreviousGameScreen from
            // becoming equal to the current one.
            if (currentGameScreen == value)
                return;
            // Both values are stored before the event, because handlers such as
            // UILoadingText.Init, called through UIBlackScreen, read them from Instance.
            PreviousGameScreen = currentGameScreen;
            currentGameScreen = value;
            OnGameScreenChanged?.Invoke(value);
        }
    }

    public void OpenScreen(
        GameScreen gameScreen, object? parameter = null, object? parameter2 = null, object? parameter3 = null, object? parameter4 = null)
    {
        CurrentGameScreen = gameScreen;
        // These four do not report themselves as loaded here; for Battle, OnMatchCountdownEnded
        // uncovers the view instead.
        if (gameScreen is not (GameScreen.Loading or GameScreen.Waiting or GameScreen.Battle or GameScreen.MatchResultLiveMission))
            OnSceneLoaded?.Invoke();
    }

    public void SetWaitingSpinner(bool activate, WaitingForType waitingFor)
    {
    }

    public void CheckAndStartBattle(string joinRoomCode, bool doNotAskForEquipAgain) => NetworkController.Instance.StartBattle(joinRoomCode);

    protected override void Created() => Instance = this;
}
