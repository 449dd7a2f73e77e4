/*
 * Matches a growing pool of arrows to the targets that the current rules name. Enabling, a
 * mission's start or finish, a new golden goat and an army's activation all lead to AssignTargets,
 * which rebuilds the whole assignment. Between those moments each arrow follows its target by
 * itself.
 */
namespace Marchwyn.LiveMission;

/// <summary>Turns arrows around the player's army towards the targets of the live mission.</summary>
public sealed class MissionIndicatorController : Component
{
    private readonly List<MissionIndicator> indicators = [];

    public Template IndicatorTemplate { get; set; }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        SwarmsController.OnSwarmGroupActivationChanged += HandleOnSwarmGroupActivationChanged;
        AssignTargets();
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        SwarmsController.OnSwarmGroupActivationChanged -= HandleOnSwarmGroupActivationChanged;
    }

    private void AssignTargets()
    {
        Component[] targets = [.. LiveMissionController.Instance.Rules.GetTargets()];
        // Arrows are reused and the pool never shrinks. With 3 arrows and 1 target, the first
        // arrow takes it and the other two get null, which hides them.
        while (indicators.Count < targets.Length)
            indicators.Add(IndicatorTemplate.Create<MissionIndicator>(parent: Object));
        for (int i = 0; i < indicators.Count; i++)
            indicators[i].InitTarget(targets.ElementAtOrDefault(i));
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => AssignTargets();

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) => AssignTargets();

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId) => AssignTargets();

    private void HandleOnSwarmGroupActivationChanged(int groupId, bool active)
    {
        // A deactivated army needs no new assignment here, since an arrow hides itself while its
        // target is missing or dead.
        if (active)
            AssignTargets();
    }
}
