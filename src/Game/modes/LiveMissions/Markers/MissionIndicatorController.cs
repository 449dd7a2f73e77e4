namespace Marchwyn.LiveMission;

/// <summary>Turns arrows around the player's army towards the targets of the live mission.</summary>
public sealed class MissionIndicatorController : Component
{
    private readonly List<MissionIndicator> indicators = [];
    private LiveMissionType currentLiveMissionType;

    public Template IndicatorTemplate { get; set; }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        SwarmsController.OnSwarmGroupActivationChanged += HandleOnSwarmGroupActivationChanged;
        HandleOnLiveMissionStarted(LiveMissionController.Instance.GetCurrentLiveMissionData());
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        SwarmsController.OnSwarmGroupActivationChanged -= HandleOnSwarmGroupActivationChanged;
    }

    private Component[] GetTargets() =>
        currentLiveMissionType switch
        {
            LiveMissionType.MineMarathon or LiveMissionType.KillerKing or LiveMissionType.ArrowFestival =>
            [
                .. SwarmsController.Instance.GetAllSwarmGroups().Where(static army => !army.IsMine()),
            ],
            LiveMissionType.CampRace => [.. BattlefieldInfo.Instance.OrNull()?.GetAllCamps() ?? []],
            // nothing else shows where a distant goat is
            LiveMissionType.GoldenGoat =>
            [
                .. SwarmsController
                    .Instance.GetAllSwarmGroups()
                    .Where(static army => army.IsGoldenGoat && !army.IsMine()),
            ],
            _ => [],
        };

    private void AssignTargets()
    {
        var targets = GetTargets();
        while (indicators.Count < targets.Length)
            indicators.Add(IndicatorTemplate.Create<MissionIndicator>(parent: Object));
        for (int i = 0; i < indicators.Count; i++)
            indicators[i].InitTarget(targets.ElementAtOrDefault(i));
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        currentLiveMissionType = mission.LiveMissionType;
        AssignTargets();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        currentLiveMissionType = LiveMissionType.None;
        AssignTargets();
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId) => AssignTargets();

    private void HandleOnSwarmGroupActivationChanged(int groupId, bool active)
    {
        if (active)
            AssignTargets();
    }
}
