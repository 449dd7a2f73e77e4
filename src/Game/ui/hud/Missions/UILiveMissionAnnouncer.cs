/*
 * Chooses between an introduction and a result panel and fills it with pictures, texts and
 * avatars. Events from live missions and tutorial missions are turned into a LiveMissionState and
 * passed to Init, which hands over to ShowIntroduction or ShowResult. Enabled does the same from
 * the controller's present state, so that a HUD shown again is up to date. In the tutorial,
 * FlyPoints also sends the prize to the points display and raises two static events on the way.
 */
namespace Marchwyn.UI;

/// <summary>
/// Fills the top bar's announcer with a mission's introduction or its result. The top bar decides when it is seen.
/// </summary>
public sealed class UILiveMissionAnnouncer : Component
{
    private const string TutorialPoints = "500";
    private const float FlightSeconds = 3;

    public enum LiveMissionState
    {
        Started,
        Finished,
        TutorialStarted,
        TutorialFinished,
    }

    public delegate void OnFlyingAnimationStartHandler();

    /// <summary>
    /// Raised half a second after the flying points are created.
    /// </summary>
    public static event OnFlyingAnimationStartHandler? OnFlyingAnimationStart;

    public delegate void OnGamePointsFlyingAnimationCompleteHandler();

    /// <summary>
    /// Raised 2.1 seconds after the points are created, by the routine's own waits and not by the
    /// animation's end.
    /// </summary>
    public static event OnGamePointsFlyingAnimationCompleteHandler? OnGamePointsFlyingAnimationComplete;

    public SceneObject LiveMissionIntroductionPanel { get; set; }
    public SceneObject LiveMissionResultPanel { get; set; }

    // parts of the result panel
    public SceneObject PlayerIsWinnerPanel { get; set; }
    public SceneObject OtherPlayerIsWinnerPanel { get; set; }
    public SceneObject NoWinnerPanel { get; set; }

    public Image LiveMissionImage { get; set; }
    public Text LiveMissionTitleText { get; set; }
    public Text LiveMissionTitleDescriptionText { get; set; }
    public Text OtherPlayerNameText { get; set; }

    /// <summary>The winner's league points; friends fight for none.</summary>
    public SceneObject Prize { get; set; }
    public Text RewardOrPotTitleText { get; set; }
    public Text RewardOrPotValueText { get; set; }
    public UIPrestigeLevel OwnPlayerAvatar { get; set; }
    public UIPrestigeLevel OtherPlayerAvatar { get; set; }

    /// <summary>Has a <see cref="UIRewardAnimation"/>.</summary>
    public Template FlyingPointsTemplate { get; set; }

    /// <param name="param">The mission's type, the winner's name, or the tutorial mission.</param>
    /// <param name="param1">The winner's army id.</param>
    public void Init(LiveMissionState liveMissionState, object param, object? param1)
    {
        bool isResult = liveMissionState is LiveMissionState.Finished or LiveMissionState.TutorialFinished;
        LiveMissionIntroductionPanel.SetActive(!isResult);
        LiveMissionResultPanel.SetActive(isResult);
        // The state decides what param is cast to, so a pair that does not match throws an
        // InvalidCastException. TutorialFinished does not read param.
        switch (liveMissionState)
        {
            case LiveMissionState.Started:
                ShowIntroduction((LiveMissionType)param);
                break;
            case LiveMissionState.Finished:
                // The id arrives boxed; null or another type becomes -1, which ShowResult treats
                // as no winner.
                ShowResult((string)param, param1 as int? ?? -1, $"{Balancing.Instance.LeaguePointsForMatchWin}");
                break;
            case LiveMissionState.TutorialStarted:
                ShowIntroduction((Mission)param);
                break;
            default:
                // The tutorial's mission counts as won by the local player, with fixed points and
                // no name.
                ShowResult("", Multiplayer.Client.LocalPlayer.Actor, TutorialPoints);
                // The points appear after 3 + 1.5 = 4.5 seconds, which gives the player time to
                // read the result.
                StartRoutine(FlyPoints(3, isTutorialVariant: false));
                break;
        }
    }

    [PublicAPI]
    public void TestFlyingAnimation() => StartRoutine(FlyPoints(0, isTutorialVariant: false));

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        MissionController.OnMissionCreated += HandleOnMissionCreated;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;

        // catches up on what happened while the HUD was hidden
        var missions = LiveMissionController.Instance;
        // A running mission takes precedence over the last result. With neither, the panels stay
        // as they are.
        if (missions.IsMissionRunning)
            Init(LiveMissionState.Started, missions.GetCurrentLiveMissionType(), null);
        else if (missions.GetLiveMissionResults() is [.., var last])
            Init(LiveMissionState.Finished, last.Username, last.WinnerId);
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        MissionController.OnMissionCreated -= HandleOnMissionCreated;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        // Also ends a waiting FlyPoints, whose remaining events are then not raised; a listener
        // must not rely on getting both.
        StopRoutines();
    }

    private void ShowIntroduction(LiveMissionType type)
    {
        // The enum member's name is part of the keys: KillerKing gives the sprite
        // LiveMission_KillerKing and the text LiveMission.KillerKing.Title. Renaming a member
        // means renaming these too.
        LiveMissionImage.Sprite = AtlasManager.FindHudSprite($"LiveMission_{type}");
        LiveMissionTitleText.Value = Helpers.GetLocalizedString($"LiveMission.{type}.Title");
        LiveMissionTitleDescriptionText.Value = LiveMissionController.Instance.GetData(type).GetDescription();
    }

    private void ShowIntroduction(Mission mission)
    {
        var atlases = AtlasManager.Instance;
        // A mission without a picture of its own, KillerKing among them, keeps the one that was
        // shown last.
        LiveMissionImage.Sprite = mission.Number switch
        {
            TutorialMissions.CollectSoldiers => World.Current.Sprites.FindOptional(
                "UI/TutorialMission_CollectSoldiers"
            ),
            TutorialMissions.DefeatFirstArmy => atlases.GetUIAtlasSprite(AtlasType.None, "LiveMission_KillerKing"),
            TutorialMissions.SkillCard => atlases.GetUIAtlasSprite(AtlasType.None, "SkillCardBacksideMW_2"),
            _ => LiveMissionImage.Sprite,
        };
        bool isKillerKing = mission.Number == TutorialMissions.KillerKing;
        LiveMissionTitleText.Value = Helpers.GetLocalizedString(
            isKillerKing ? "LiveMission.KillerKing.Title" : $"{mission.DescriptionKey}.Title"
        );
        // A temporary LiveMissionData lends KillerKing the live mission's wording, but with the
        // tutorial mission's own target value.
        LiveMissionTitleDescriptionText.Value = isKillerKing
            ? new LiveMissionData
            {
                LiveMissionType = LiveMissionType.KillerKing,
                TargetValue = mission.TargetValue,
            }.GetDescription()
            : Helpers.GetLocalizedString(mission.DescriptionKey);
    }

    /// <summary>
    /// Handles three outcomes: -1 means nobody won and shows the pot title without a value, the
    /// local player's id shows the own panel, and another id shows the other player's panel.
    /// </summary>
    private void ShowResult(string winnerName, int winnerId, string points)
    {
        var player = Multiplayer.Client.Room.Find(winnerId);
        bool hasWinner = winnerId != -1;
        bool isOwn = winnerId == Multiplayer.Client.LocalPlayer.Actor;
        Prize.SetActive(!NetworkController.Instance.IsMatchAgainstFriends);
        RewardOrPotTitleText.Value = Helpers.GetLocalizedString(
            hasWinner ? "LiveMission.Reward.Title" : "LiveMission.Pot.Title"
        );
        RewardOrPotValueText.Value = hasWinner ? points : "";
        NoWinnerPanel.SetActive(!hasWinner);
        PlayerIsWinnerPanel.SetActive(isOwn);
        OtherPlayerIsWinnerPanel.SetActive(hasWinner && !isOwn);
        OtherPlayerNameText.Value = Helpers.GetPlayerNameWithoutId(winnerName) ?? "";
        // A winner whom the room does not know is drawn as a bot from the name alone. Without a
        // winner no avatar changes.
        if (isOwn)
            OwnPlayerAvatar.InitEnemy(Multiplayer.Client.LocalPlayer);
        else if (player is not null)
            OtherPlayerAvatar.InitEnemy(player);
        else if (hasWinner)
            OtherPlayerAvatar.InitBot(winnerName);
    }

    private IEnumerator<Wait> FlyPoints(float startDelay, bool isTutorialVariant)
    {
        // The tutorial variant adds nothing, as the closed dialog is its cue; the other waits 1.5
        // seconds more than it was told.
        yield return Wait.Seconds(startDelay + (isTutorialVariant ? 0 : 1.5f));
        var points = FlyingPointsTemplate.Create<UIRewardAnimation>(parent: GUIController.Instance.Object);
        // The flight begins at the reward's value, wherever the layout has put that text.
        points.Object.Position = RewardOrPotValueText.Object.Position;
        var target = UiTweenTargetController.GetTweenTargetPosition(UiTweenTarget.TweenTargetType.GamePoints);
        points.InitAnimation(target, FlightSeconds, true, -1, true);
        // This wait and the next are independent of FlightSeconds: a change to the flight's length
        // does not shift the events.
        yield return Wait.Seconds(0.5f);
        OnFlyingAnimationStart?.Invoke();
        yield return Wait.Seconds(1.6f);
        OnGamePointsFlyingAnimationComplete?.Invoke();
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        // Under the kill screen the event is dropped and the old content stays; the next Enabled
        // catches up from the controller.
        if (!GUIController.Instance.IsKillScreenActive())
            Init(LiveMissionState.Started, mission.LiveMissionType, null);
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId)
    {
        if (!GUIController.Instance.IsKillScreenActive())
            Init(LiveMissionState.Finished, winnerName, winnerId);
    }

    private void HandleOnMissionCreated(Mission mission)
    {
        // These two missions have no introduction here; for DefeatSecondArmy the top bar brings in
        // the normal bar instead.
        if (mission.Number is not (TutorialMissions.DefeatSecondArmy or TutorialMissions.DefeatHunir))
            Init(LiveMissionState.TutorialStarted, mission, null);
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        // The other tutorial missions end without a result panel.
        if (mission.Number == TutorialMissions.KillerKing)
            Init(LiveMissionState.TutorialFinished, mission, null);
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.MissionWon)
            StartRoutine(FlyPoints(0, isTutorialVariant: true));
    }
}
