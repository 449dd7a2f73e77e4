/*
 * Shows one island as locked, reached or current by comparing its Stage with the player's. Init
 * makes that choice and passes it to Show, which sets the whole look in one go, so a later Init
 * undoes any temporary one. Static events call Init again when league data, the main menu or a
 * feedback screen changes. The tutorial's tour, run by UIRoadMapZoom, reveals the island for a
 * moment through HandleOnRoadMapMove.
 */
namespace Marchwyn.UI;

/// <summary>An island on the map: in fog until the player reaches it, and highlighted while he is on it.</summary>
public sealed class UIRoadMapIsland : Component
{
    private const float FxDelaySeconds = 0.5f;
    private const float TourPunchSeconds = 0.7f;

    private static readonly Vector3 TourPunch = new(0.25f);

    /// <summary>From 0, the village, to 9.</summary>
    public int Stage { get; set; }
    public Image Picture { get; set; }
    public Image? Foam { get; set; }

    /// <summary>A child of the ring that a reached island shows.</summary>
    public Text? NumberText { get; set; }

    /// <summary>The fog with the padlock.</summary>
    public SceneObject? LockObject { get; set; }
    public SceneObject? Highlight { get; set; }

    // decorations that no state of the island shows
    public SceneObject? SignObject { get; set; }
    public SceneObject? GoDone { get; set; }
    public SceneObject? FightingSoldierObject { get; set; }
    public SceneObject? FxObject { get; set; }

    public void Init()
    {
        // Without a controller the player counts as at stage 0, so only the village is open. At
        // stage 4, islands 0 to 3 are open, 4 is highlighted too, and 5 and above are in fog.
        int playerStage = LeagueDataController.Instance.OrNull()?.GetClampedPlayerStage() ?? 0;
        if (playerStage < Stage)
            SetLockedState();
        else
            SetUnlockedState(playerStage == Stage);
    }

    public void SetLockedState() => Show(isLocked: true, isHighlighted: false);

    /// <summary>
    /// During the tutorial even the current island has no highlight; a missing TutorialController
    /// counts as no tutorial.
    /// </summary>
    public void SetUnlockedState(bool current) =>
        Show(isLocked: false, current && TutorialController.Instance.OrNull() is not { IsInTutorial: true });

    /// <summary>The effect stays hidden either way.</summary>
    public void SetFx(bool toActive) => FxObject?.SetActive(false);

    public void ActivateFx() => SetFx(false);

    protected override void Created()
    {
        // The picture, foam and number are taken from Stage just once, so it must be set before
        // this runs; stage 3 loads UI/Island_3-foam.
        Picture.Sprite = LeagueDisplay.FindIsland(Stage);
        Foam?.Sprite = World.Current.Sprites.Find($"UI/Island_{Stage}-foam");
        NumberText?.Value = $"{Stage}";
    }

    protected override void Enabled()
    {
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        MainUIController.OnMainMenuChanged += HandleOnMainMenuChanged;
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed += Init;
        UIRoadMapZoom.OnRoadMapMove += HandleOnRoadMapMove;
        Init();
    }

    protected override void Disabled()
    {
        // The events are static: a handler left on them would keep this island alive and still
        // change it while it is disabled.
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed -= Init;
        UIRoadMapZoom.OnRoadMapMove -= HandleOnRoadMapMove;
    }

    private void Show(bool isLocked, bool isHighlighted)
    {
        Picture.Grey = isLocked ? 0.35f : 0;
        Picture.White = isLocked ? 0.3f : 0;
        // The number's parent is the ring, so ring and number come and go together.
        NumberText?.Object.Parent?.SetActive(!isLocked);
        LockObject?.SetActive(isLocked);
        Highlight?.SetActive(isHighlighted);
        SignObject?.SetActive(false);
        GoDone?.SetActive(false);
        FightingSoldierObject?.SetActive(false);
    }

    private void HandleOnLeagueDataUpdated(LeagueDataEntry leagueDataEntry) => Init();

    private void HandleOnMainMenuChanged(bool isMainScreenActive, bool isScreenExchange)
    {
        if (isMainScreenActive)
        {
            Init();
            CallLater(nameof(ActivateFx), FxDelaySeconds);
        }
        else
            SetFx(false);
    }

    /// <summary>
    /// Init, bound to the closing of the screen, brings the highlight back if it is still due.
    /// </summary>
    private void HandleOnFeedbackScreenOpened() => Highlight?.SetActive(false);

    private void HandleOnRoadMapMove(int currentIslandIndex)
    {
        // The event reaches all enabled islands, and the one whose stage was named responds. The
        // tour counts from 1, so the village gets no turn.
        if (currentIslandIndex != Stage)
            return;
        // the fog lifts for a look; it is back with the next Init
        Show(isLocked: false, isHighlighted: true);
        Object.PunchScale(TourPunch, TourPunchSeconds, vibrato: 3);
        AudioLocator.GetAudio().PlaySound(SoundId.HexJump);
    }
}
