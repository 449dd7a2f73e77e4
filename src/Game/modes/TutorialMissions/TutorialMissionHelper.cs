/*
 * Follows the current tutorial mission through the mission events and shows or hides a hint on its
 * object. The handlers keep currentMissionId up to date, and ShowHint decides from that id, the
 * object's visibility and the tutorial state. For the mission in NearbyMission, Frame also follows
 * the army's distance, so the hint can come and go while that mission runs.
 */
namespace Marchwyn.Modes;

/// <summary>Shows a new player an object that matters in the current tutorial mission.</summary>
public sealed class TutorialMissionHelper : WorldMarker
{
    // the markers of this mission show only around the player's army
    private static readonly string NearbyMission = $"{TutorialMissions.CollectSoldiers}";

    /// <summary>
    /// The gap between the two limits prevents flicker: an army at 40 leaves the hint as it is,
    /// shown or hidden, until it comes under 35 or goes beyond 50.
    /// </summary>
    private const float NearDistance = 35;
    private const float FarDistance = 50;

    private string currentMissionId = "";

    /// <summary>The missions during which the marker shows.</summary>
    public List<string> MissionIds { get; set; } = [];

    protected override float FadeSeconds => 0.25f;

    private bool IsCheckSwarmDistance => currentMissionId == NearbyMission;

    /// <summary>
    /// Null without a swarm controller. Comparisons with null are false, so Frame then neither
    /// shows nor hides the hint.
    /// </summary>
    private float? DistanceToPlayer =>
        SwarmGroupController.Instance.Exists()
            ? Vector3.Distance(SwarmGroupController.Instance.GetGroupCenter(), Object.Position)
            : null;

    public bool IsLiveMissionActive() => MissionIds.Contains(currentMissionId);

    /// <summary>Sets whether the target object is visible.</summary>
    public void SetVisible(bool visible)
    {
        ObjectIsVisible = visible;
        if (!visible)
            Hide();
        else if (IsLiveMissionActive() && DistanceToPlayer < NearDistance)
            ShowHint();
    }

    protected override void Enabled()
    {
        MissionController.OnMissionCreated += HandleOnMissionCreated;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        // A mission created while the marker was disabled did not reach the handler, so the
        // current one is passed to it by hand.
        currentMissionId = "";
        if (MissionController.Instance.GetCurrentMission() is { } mission)
            HandleOnMissionCreated(mission);
    }

    protected override void Disabled()
    {
        Hide();
        MissionController.OnMissionCreated -= HandleOnMissionCreated;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
    }

    protected override void Frame()
    {
        if (!IsCheckSwarmDistance || !ObjectIsVisible)
            return;
        if (!IsShown && DistanceToPlayer < NearDistance)
            ShowHint();
        else if (DistanceToPlayer > FarDistance)
            Hide();
    }

    private void ShowHint()
    {
        if (ObjectIsVisible && IsLiveMissionActive() && TutorialController.Instance.IsInTutorial)
            Show($"TutorialMissionHelper.{currentMissionId}");
        else
            Hide();
    }

    private void HandleOnMissionCreated(Mission mission)
    {
        currentMissionId = mission.MissionID;
        if (!IsCheckSwarmDistance || DistanceToPlayer < NearDistance)
            ShowHint();
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        currentMissionId = "";
        Hide();
    }
}
