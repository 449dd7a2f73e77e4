/*
 * Keeps a pin on the island of the player's stage and lets it jump there when the stage changes.
 * Enabling the component and each league data update lead to Init, which repaints the route at
 * once but moves the pin only if no move is under way. PlacePin moves it directly; MovePin is a
 * routine that waits until the map can be seen. Both rely on pinStage, the stage at which the pin
 * stands, which may lag behind the player's.
 */
namespace Marchwyn.UI;

/// <summary>Shows the player's league stage on the island map: the golden route, and his pin.</summary>
public sealed class UIRoadMap : Component
{
    private const float PauseSeconds = 0.7f;
    private const float JumpSeconds = 1.1f;
    /// <summary>
    /// The top of the arc: 4 * 90 * t * (1 - t) is 0 at both ends and 90 at t = 0.5.
    /// </summary>
    private const float JumpHeight = 90;
    private const float SmallNameScale = 0.72f;

    // the offsets on an island; the village is larger, and has a house in its centre
    private static readonly Vector2 IslandPinOffset = new(18, -20);
    private static readonly Vector2 VillagePinOffset = new(4, 96);
    private static readonly Vector2 IslandNameOffset = new(0, -132);
    private static readonly Vector2 VillageNameOffset = new(0, -225);

    private int pinStage;
    private Routine? move;

    public SeaRoute Route { get; set; }

    /// <summary>Marks the player's island.</summary>
    public Rect Pin { get; set; }

    /// <summary>His portrait on the pin.</summary>
    public Image Face { get; set; }

    /// <summary>The name of the player's island.</summary>
    public Rect NameRibbon { get; set; }
    public SceneObject ArrivalFx { get; set; }

    /// <summary>
    /// Read afresh at each use, so it can change while MovePin waits.
    /// </summary>
    private static int Stage => LeagueDataController.Instance.GetClampedPlayerStage();

    public void Init()
    {
        Route.ReachedStage = Stage;
        Face.Sprite = PlayerPortraits.Find(PlayerPortraits.Own);
        // A running MovePin compares the stages again after each jump, so it picks up this change
        // itself; a second routine would fight it over the pin.
        if (move is { IsDone: false })
            return;
        if (Stage == pinStage || !SaveController.Instance.SavegameLoaded)
            PlacePin(Stage);
        else
            move = StartRoutine(MovePin());
    }

    protected override void Enabled()
    {
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        Init();
    }

    protected override void Disabled()
    {
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
        // it would play again when the map returns
        ArrivalFx.SetActive(false);
    }

    /// <summary>
    /// A missing controller or missing league data fails the pattern too, and so counts as not in
    /// view.
    /// </summary>
    private static bool IsMapInView() =>
        MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen
        && !UIFeedbackController.Instance.IsBusy
        && LeagueDataController.Instance is { IsShowingResult: false, CurrentLeagueData.HasResult: false };

    private void HandleOnLeagueDataUpdated(LeagueDataEntry leagueDataEntry) => Init();

    /// <summary>The pin waits for the player to look, and then jumps to its new island.</summary>
    private IEnumerator<Wait> MovePin()
    {
        while (pinStage != Stage)
        {
            NameRibbon.Object.SetActive(false);
            yield return Wait.Until(IsMapInView);
            yield return Wait.Seconds(PauseSeconds);
            // A screen may have opened during the pause. The loop then starts over and waits
            // again.
            if (!IsMapInView())
                continue;
            // Held for the whole jump, so that the pin lands where it aimed; if the stage changes
            // meanwhile, the loop jumps once more.
            int stage = Stage;
            var (from, to) = (Pin.At, GetPinPosition(stage));
            AudioLocator.GetAudio().PlaySound(SoundId.HexJump);
            yield return Wait.For(
                Tweens
                    .Number(
                        0,
                        1,
                        JumpSeconds,
                        t => Pin.At = Vector2.Lerp(from, to, t) + new Vector2(0, 4 * JumpHeight * t * (1 - t)),
                        this
                    )
                    .Ease(Ease.InOutSine)
            );
            PlacePin(stage);
            ArrivalFx.SetActive(false);
            ArrivalFx.SetActive(true);
            AudioLocator.GetAudio().PlaySound(SoundId.UpgradeUnlocked);
        }
        // If the stage went back to pinStage during the wait, the loop ends without a landing, and
        // the name would stay hidden.
        PlacePin(pinStage);
    }

    /// <summary>
    /// The stage is the index into Route.Islands, with the village at 0, so that list needs an
    /// entry for each stage a player can have.
    /// </summary>
    private Vector2 GetPinPosition(int stage) =>
        Route.Islands[stage].At + (stage == 0 ? VillagePinOffset : IslandPinOffset);

    private void PlacePin(int stage)
    {
        pinStage = stage;
        Pin.At = GetPinPosition(stage);
        NameRibbon.At = Route.Islands[stage].At + (stage == 0 ? VillageNameOffset : IslandNameOffset);
        NameRibbon.Object.LocalScale = new Vector3(stage == 0 ? 1 : SmallNameScale);
        NameRibbon.Object.SetActive(true);
    }
}
