/*
 * Shows a bobbing arrow and a text while one of the listed missions runs. Enabling subscribes to
 * the mission and aiming events, then replays the current mission's data to catch up with one
 * already running. The handlers store the mission type or react to aiming, and end in Show or
 * Hide. Show always goes through Hide first, so both share one clean starting state.
 */
namespace Marchwyn.LiveMission;

/// <summary>Shows a new player the button that matters in the current live mission.</summary>
public sealed class UILiveMissionHelper : Component
{
    private const float BobHeight = 25;

    private LiveMissionType currentliveMissionType;
    private bool objectIsVisible = true;
    /// <summary>
    /// The arrow's resting place, read once before any tween moves it; Hide returns the arrow here.
    /// </summary>
    private Vector2 startPos;
    private Tween? moveTween;

    /// <summary>The missions during which the marker shows.</summary>
    public List<LiveMissionType> LiveMissionType { get; set; } = [];
    public Image ArrowHelper { get; set; }
    public Text TextMesh { get; set; }

    /// <summary>
    /// The enum needs its full name because the list property of the same name hides it within this
    /// class.
    /// </summary>
    private bool IsForArrows => LiveMissionType.Contains(Marchwyn.LiveMission.LiveMissionType.ArrowFestival);

    /// <summary>
    /// The limit itself still counts as new: level 3 sees the marker, level 4 does not.
    /// </summary>
    public bool IsPlayerLevelToHighToShow() => Level.PlayerLevel > LiveMissionHelper.MaxPlayerLevel;

    public bool IsLiveMissionActive() => LiveMissionType.Contains(currentliveMissionType);

    [PublicAPI]
    public void SetVisible(bool visible)
    {
        objectIsVisible = visible;
        // This serves for false too, because Show hides first and then finds the flag unset.
        Show();
    }

    protected override void Created() => startPos = ArrowHelper.Object.Rect.At;

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack += HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnRangeAttackFired += HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackAborted += HandleOnAimingEnded;
        HandleOnLiveMissionStarted(LiveMissionController.Instance.GetCurrentLiveMissionData());
    }

    protected override void Disabled()
    {
        Hide();
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        ActiveSkillRangeAttack.OnZoomOutCameraForRangeAttack -= HandleOnZoomOutCameraForRangeAttack;
        ActiveSkillRangeAttack.OnRangeAttackFired -= HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackAborted -= HandleOnAimingEnded;
    }

    private void Show()
    {
        // Ends the earlier tween, so that repeated calls do not leave two of them moving the same
        // arrow.
        Hide();
        if (IsPlayerLevelToHighToShow())
            Object.SetActive(false);
        else if (objectIsVisible && IsLiveMissionActive())
        {
            ArrowHelper.IsEnabled = TextMesh.IsEnabled = true;
            TextMesh.Value = Helpers.GetLocalizedString($"UILiveMissionHelper.{currentliveMissionType}");
            // Axis 1 is Y: the arrow swings between its resting height and 25 above it until Hide
            // stops the tween.
            moveTween = ArrowHelper
                .Object.Rect.MoveAxisTo(1, startPos.Y + BobHeight, 1)
                .Ease(Ease.InOutQuad)
                .Loop(pingPong: true);
        }
    }

    private void Hide()
    {
        // The tween must stop before the position is reset, or it could move the arrow away again.
        moveTween?.Stop();
        ArrowHelper.Object.Rect.At = startPos;
        ArrowHelper.IsEnabled = TextMesh.IsEnabled = false;
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        currentliveMissionType = mission.LiveMissionType;
        Show();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // Show checks this type, so an aim that ends after the mission's finish does not bring the
        // marker back.
        currentliveMissionType = default;
        Hide();
    }

    /// <summary>The marker steps aside while the player aims.</summary>
    private void HandleOnZoomOutCameraForRangeAttack(bool isHeroRangeAttack, int zoomFactor)
    {
        // Only a marker listed for ArrowFestival reacts, and a hero's range attack leaves it in
        // place.
        if (IsForArrows && !isHeroRangeAttack)
            Hide();
    }

    private void HandleOnRangeAttackFired(Vector3 origin, int groupId, bool isMine, bool isPlayerGroup) =>
        HandleOnAimingEnded(groupId, isMine, isPlayerGroup);

    /// <summary>
    /// Firing and aborting both end here. Other armies' shots are ignored, and Show checks the
    /// mission and the visibility flag again before anything reappears.
    /// </summary>
    private void HandleOnAimingEnded(int groupId, bool isMine, bool isPlayerGroup)
    {
        if (IsForArrows && isMine && isPlayerGroup)
            Show();
    }
}
