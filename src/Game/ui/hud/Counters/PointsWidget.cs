/*
 * Counts the displayed league points up to each new total, with a green flash and a small punch at
 * the end. Most changes go straight from the event to SetPoints, but a reward that is still flying
 * sets a waiting flag, and the total is then shown when the flight ends. Enabled resets this state
 * each time, so the text begins at the current total, or at 0 in the tutorial.
 */
namespace Marchwyn.UI;

/// <summary>
/// Shows the league points earned in this match. A live mission's reward is counted once its flight animation ends.
/// </summary>
public sealed class PointsWidget : Component
{
    private const uint TutorialReward = 500;
    private const float FlashSeconds = 0.3f;
    private const float FlashBackSeconds = 0.2f;

    /// <summary>
    /// The value on screen, updated at every tween step, so a new count continues from there when
    /// it interrupts an old one.
    /// </summary>
    private uint lastPoints;
    private bool isWaitingForAnimation;
    private Tween? scoreTextTweener;
    private Tween? scoreTextColorTweener;
    private Tween? scoreTextColorBackTweener;
    private Tween? scoreTextPunshScaleTweener;
    private Color textScoreSpawnColor;

    /// <summary>Hidden in the tutorial, and among friends, where no points are given.</summary>
    public SceneObject PointObjects { get; set; }

    public Text TextPoints { get; set; }
    public float Delay { get; set; } = 0.25f;
    public float Duration { get; set; } = 0.25f;

    private static uint Points => GameController.Instance.LeaguePointsToAddToUser;

    public void SetPoints(uint points)
    {
        // Stops the running tweens and restores scale and colour first; otherwise old and new
        // tweens would drive the same text at once.
        ResetScoreTextTweens();
        scoreTextTweener = Tweens
            .Number(lastPoints, points, Duration, AnimateText, this)
            .Ease(Ease.InOutSine)
            .Delay(Delay)
            .OnEnd(OnAnimateTextCompleteHandler);
        scoreTextColorTweener = TextPoints.ColorTo(Color.Green, Duration + FlashSeconds).Delay(Delay);
        // Begins as the green tween ends. With the default values green runs from 0.25 to 0.8
        // seconds and the way back lasts until 1.0, while the count itself ends at 0.5.
        scoreTextColorBackTweener = TextPoints
            .ColorTo(textScoreSpawnColor, FlashBackSeconds)
            .Delay(Delay + Duration + FlashSeconds);
    }

    public void ResetScoreTextTweens()
    {
        scoreTextTweener?.Stop();
        scoreTextColorTweener?.Stop();
        scoreTextColorBackTweener?.Stop();
        scoreTextPunshScaleTweener?.Stop();
        TextPoints.Object.LocalScale = Vector3.One;
        TextPoints.Color = textScoreSpawnColor;
    }

    /// <summary>
    /// Taken once, before any flash, so that each reset returns to the true colour and not to a
    /// half-green one.
    /// </summary>
    protected override void Created() => textScoreSpawnColor = TextPoints.Color;

    protected override void Enabled()
    {
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        PointObjects.SetActive(!isInTutorial && !NetworkController.Instance.IsMatchAgainstFriends);
        GameController.OnGamePointsChanged += HandlerOnGamePointsChanged;
        UILiveMissionAnnouncer.OnGamePointsFlyingAnimationComplete += HandleOnGamePointsFlyingAnimationComplete;
        MissionController.OnMissionCreated += HandleOnMissionCreated;
        // The end of a flight isn't heard while the widget is disabled, so a flag left set could
        // hold back later points.
        isWaitingForAnimation = false;
        ResetScoreTextTweens();
        // what was gained while the HUD was hidden is not counted again
        lastPoints = isInTutorial ? 0 : Points;
        TextPoints.Value = $"{lastPoints}";
    }

    protected override void Disabled()
    {
        GameController.OnGamePointsChanged -= HandlerOnGamePointsChanged;
        UILiveMissionAnnouncer.OnGamePointsFlyingAnimationComplete -= HandleOnGamePointsFlyingAnimationComplete;
        MissionController.OnMissionCreated -= HandleOnMissionCreated;
    }

    /// <summary>
    /// While a reward is flying, other gains are held back too. They aren't lost, because the
    /// handler for the flight's end reads the current total.
    /// </summary>
    private void HandlerOnGamePointsChanged(uint points, LeaderboardController.PointIncreaseSource increaseSource)
    {
        // only the mission tutorial lets its reward fly
        if (
            increaseSource == LeaderboardController.PointIncreaseSource.LiveMission
            && TutorialController.Instance.IsMissionTutorialActive()
        )
            isWaitingForAnimation = true;
        else if (!isWaitingForAnimation)
            SetPoints(points);
    }

    private void HandleOnGamePointsFlyingAnimationComplete()
    {
        // In the tutorial the reward is added for display only: with 0 points the text counts to
        // 500, while the controller's total stays untouched.
        if (TutorialController.Instance.IsInTutorial)
            SetPoints(Points + TutorialReward);
        else if (isWaitingForAnimation)
        {
            SetPoints(Points);
            isWaitingForAnimation = false;
        }
    }

    private void HandleOnMissionCreated(Mission mission)
    {
        // Enabled hides the points in the tutorial; this mission brings them back.
        if (mission.Number == TutorialMissions.KillerKing)
            PointObjects.SetActive(true);
    }

    private void AnimateText(float points)
    {
        lastPoints = (uint)points;
        TextPoints.Value = $"{lastPoints}";
    }

    /// <summary>
    /// The tween is kept so that ResetScoreTextTweens can stop it halfway and restore the scale.
    /// </summary>
    private void OnAnimateTextCompleteHandler() =>
        scoreTextPunshScaleTweener = TextPoints.Object.PunchScale(new Vector3(0.01f), 0.3f);
}
