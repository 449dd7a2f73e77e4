namespace Marchwyn.UI;

/// <summary>Starting a match from the menus, and showing its result.</summary>
public sealed partial class MainUIController
{
    private const string MatchResultTag = "MatchResultScreen";
    private const float LoadingAfterSeconds = 0.5f;
    private const float ResultAfterSeconds = 0.3f;

    /// <summary>The ids of the worn cards that the player takes into his next match all the same.</summary>
    private readonly HashSet<int> unrepairedCards = [];

    /// <summary>Whether he also goes into it with an empty slot, and without a hero.</summary>
    private (bool Card, bool Hero) goesWithout;

    private SceneObject? panelMatchResult;
    private bool hasLeftTutorial;

    internal static bool IsHeroMissing =>
        Player.Instance.IsHeroLogicUnlocked()
        && Player.Instance.CurrentNation.GetCurrentHero() is not { Id: not Hero.HeroIds.None };

    /// <summary>
    /// Starts a match, after popups for worn cards and missing equipment.
    /// </summary>
    /// <param name="joinRoomCode">A friend's room code, or empty for a public match.</param>
    public void CheckAndStartBattle(string joinRoomCode, bool doNotAskForEquipAgain)
    {
        var cards = SkillCardController.Instance;
        bool asks = Preferences.GetBool(UINotFullyEquiped.AskKey, true);
        if (doNotAskForEquipAgain)
            goesWithout = (!cards.HasEquipedSkills(), IsHeroMissing);
        if (cards.GetCurrentSelectedSkillCards().Find(AsksForRepair) is { } worn)
            UIFeedbackController.Instance.OpenFeedbackScreen(
                FeedbackScreen.AskForSkillRepair,
                worn,
                true,
                joinRoomCode
            );
        else if (asks && !goesWithout.Card && !cards.HasEquipedSkills())
            UIFeedbackController.Instance.OpenFeedbackScreen(
                FeedbackScreen.NotFullyEquiped,
                GameScreen.SkillCardMenu,
                joinRoomCode
            );
        else if (asks && !goesWithout.Hero && IsHeroMissing)
            UIFeedbackController.Instance.OpenFeedbackScreen(
                FeedbackScreen.NotFullyEquiped,
                GameScreen.Hero,
                joinRoomCode
            );
        else
            NetworkController.Instance.StartBattle(joinRoomCode);
    }

    /// <summary>Goes on to the match with a worn card.</summary>
    public void StartBattleUnrepaired(ActiveSkillData worn, string joinRoomCode)
    {
        unrepairedCards.Add(worn.ID);
        CheckAndStartBattle(joinRoomCode, false);
    }

    /// <summary>Opens a room for friends under the player's own code.</summary>
    public void OpenFriendsRoom()
    {
        NetworkController.Instance.TypedCode = "";
        CheckAndStartBattle(NetworkController.Instance.JoinRoomCode, false);
    }

    /// <summary>Joins a friend's room. The code outlasts a visit to the cards or heroes on the way.</summary>
    public void JoinFriendsRoom(string typedCode)
    {
        NetworkController.Instance.TypedCode = typedCode.ToUpperInvariant();
        CheckAndStartBattle(NetworkController.Instance.TypedCode, false);
    }

    private bool AsksForRepair(ActiveSkillData card) =>
        SkillCardController.MayBreak(card) && !unrepairedCards.Contains(card.ID);

    private void HandleOnPrepareToConnectToRoom()
    {
        // whatever opened now would still be there in the match
        canvas.TakesInput = false;
        CallLater(nameof(PrepareUiForBattle), LoadingAfterSeconds);
    }

    private void PrepareUiForBattle()
    {
        OpenScreen(GameScreen.Loading);
        StartRoutine(ClosePopup());
    }

    private static IEnumerator<Wait> ClosePopup()
    {
        var popups = UIFeedbackController.Instance;
        yield return Wait.Until(() => !popups.IsLoading);
        if (popups.IsAnyFeedbackScreenOpen())
            popups.CloseFeedbackScreen();
    }

    // a skip ends the tutorial before its match has ended
    private void HandleOnCancelGameStarted() => hasLeftTutorial = TutorialController.Instance.IsInTutorial;

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        if (NetworkController.Instance.IsMatchAgainstFriends || hasLeftTutorial)
            OpenScreen(GameScreen.MainScreen);
        else
            OpenScreen(GameScreen.MatchResult, GameScreen.MatchResultLiveMission, true);
    }

    private IEnumerator<Wait> LoadSceneAndInitScreen(string sceneName, object? parameter, object? parameter2)
    {
        yield return Wait.Seconds(ResultAfterSeconds);
        DebugController.Log("LoadSceneAndInitScreen: " + sceneName);
        yield return Wait.For(Scenes.Load(sceneName));
        MainMenuPanel.SetActive(false);
        PanelButtonBar.SetActive(false);
        PanelTopBar.SetActive(false);
        if (AddCurrentScreenToMainUI(ref panelMatchResult, MatchResultTag, useFullscreenParent: true))
            InitMatchResultScreen(parameter, parameter2);
    }

    private void InitMatchResultScreen(object? parameter, object? parameter2)
    {
        if (parameter is not GameScreen shown || parameter2 is not bool isMatchResultFlow)
            return;
        // shown by the caller
        panelMatchResult!.GetRequired<UIMatchResultScreen>().Init(shown, isMatchResultFlow);
        CallSceneLoadEvent();
    }

    /// <summary>Moves the panel of a loaded scene into the UI; false when no scene has this tag.</summary>
    private bool AddCurrentScreenToMainUI(ref SceneObject? screen, string screenTagName, bool useFullscreenParent)
    {
        screen = SceneScreen.Attach(
            screenTagName,
            useFullscreenParent ? FullScreenParentTransform : ScreenParentTransform
        );
        SetWaitingSpinner(false, WaitingForType.None);
        Log.Info("####### AddCurrentScreenToMainUI");
        return screen is not null;
    }

    private static void RemoveScreenAndDestroyScene(ref SceneObject? screenToRemove, string sceneName)
    {
        SceneScreen.Detach(screenToRemove, sceneName);
        screenToRemove = null;
    }
}
