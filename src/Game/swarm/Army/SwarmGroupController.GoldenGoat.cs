namespace Marchwyn.SwarmLogic;

// The army's form while it is the golden goat. LiveMissionGoldenGoat decides who carries the goat.
public sealed partial class SwarmGroupController
{
    public bool IsGoldenGoat
    {
        get => currentSwarmState == SwarmController.SwarmState.GoldenGoat;
        set
        {
            if (value)
                CancelAiming();
            else
                SkillUses.Clear();
            currentSwarmState = value ? SwarmController.SwarmState.GoldenGoat : SwarmController.SwarmState.Normal;
            TransformFormToGoat(value);
        }
    }

    /// <summary>Gives the goat's carrier its form: after a respawn, or when a joiner hears of the army's swarms.</summary>
    public void CheckSpawnAsGoldenGoat()
    {
        if (
            LiveMissionController.Instance.Rules is not LiveMissionGoldenGoat mission
            || mission.CurrentGoldGoatPlayerId != groupID
        )
            return;
        DebugController.Log(
            " ### Player just spawned, but marked as Golden Goat, so transform into a Golden Goat! ###"
        );
        IsGoldenGoat = true;
    }

    private void TransformFormToGoat(bool isGoat)
    {
        if (swarms.Count == 0 || groupBoidCount == 0)
        {
            // a late joiner learns of the goat before the army's state has arrived
            DebugController.Log(
                $"TransformFormToGoat({isGoat}) - Swarms.count={swarms.Count} | groupBoidCount={groupBoidCount}"
            );
            return;
        }
        if (GroupTerrorGoat is { IsTerrorGoatActive: true } goat)
            goat.Deactivate();
        if (isGoat)
            ReduceToGoat();
        swarms[0].SetGoldenGoat(isGoat, LiveMissionController.Instance.PreGoldenGoatBoidCount);
        if (isGoat)
            return;
        if (swarms[0].HasHero)
            hero.Join(swarms[0]);
        SetSwordsActive(true);
    }

    /// <summary>The goat is a single small swarm without hero, shields or swords.</summary>
    private void ReduceToGoat()
    {
        hero.Hide();
        foreach (var swarm in swarms)
            swarm.ActivateShield(0);
        SetSwordsActive(false);
        foreach (var swarm in swarms.Skip(1).ToArray())
            DeactivateSwarm(swarm, false, SwarmController.HitByType.None, false);
        swarms[0].RemoveBoids(Math.Max(0, swarms[0].GetCurrentBoidCount() - Balancing.Instance.MaxCollectableBoids[0]));
    }
}
