namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public bool IsGoldenGoat
    {
        get => currentSwarmState == SwarmController.SwarmState.GoldenGoat;
        set
        {
            currentSwarmState = value ? SwarmController.SwarmState.GoldenGoat : SwarmController.SwarmState.Normal;
            TransformFormToGoat(value);
        }
    }

    private void TransformFormToGoat(bool isGoat)
    {
        if (swarms.Count == 0 || groupBoidCount == 0)
        {
            DebugController.LogWarning(
                $"TransformFormToGoat({isGoat}) - Swarms.count={swarms.Count} | groupBoidCount={groupBoidCount}"
            );
            return;
        }
        if (GroupTerrorGoat is { IsTerrorGoatActive: true } goat)
            goat.Deactivate();
        if (isGoat)
            KeepOneSwarm();
        swarms[0].SetGoldenGoat(isGoat, LiveMissionController.Instance.OrNull()?.PreGoldenGoatBoidCount ?? 0);
        if (!isGoat)
            SetSwordsActive(true);
    }

    /// <summary>The goat has neither shields nor swords, and is alone.</summary>
    private void KeepOneSwarm()
    {
        if (GetActiveSkill(ActiveSkillType.Schild) is not null)
        {
            foreach (var swarm in swarms)
                swarm.ActivateShield(0);
        }
        SetSwordsActive(false);
        foreach (var swarm in swarms.Skip(1).ToArray())
            DeactivateSwarm(swarm, false, SwarmController.HitByType.None, false);
        swarms[0].RemoveBoids(Math.Max(0, swarms[0].GetCurrentBoidCount() - Balancing.Instance.MaxCollectableBoids[0]));
    }
}
