namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>A fight that the master has decided. Every client applies it to its own copies of the two swarms.</summary>
internal sealed class SwarmFight(
    SwarmController winner,
    SwarmGroupController winningArmy,
    SwarmController loser,
    SwarmGroupController losingArmy,
    FightType fightType
)
{
    public SwarmController Winner => winner;

    /// <summary>Null when this client lacks one of the swarms.</summary>
    public static SwarmFight? Find(int winningSwarmId, int losingSwarmId, FightType fightType)
    {
        var swarms = SwarmsController.Instance;
        return
            swarms.GetSwarmControllerOfSwarmId(winningSwarmId) is { ParentGroup: { } winningArmy } winner
            && swarms.GetSwarmControllerOfSwarmId(losingSwarmId) is { ParentGroup: { } losingArmy } loser
            ? new SwarmFight(winner, winningArmy, loser, losingArmy, fightType)
            : null;
    }

    /// <summary>Returns the soldiers that the winner has taken.</summary>
    /// <param name="damageOverride">Replaces the damage of the winner's level unless it is negative.</param>
    public int Apply(bool stunned, int damageOverride)
    {
        // a sword or a hero's shield strikes without a clash
        if (fightType == FightType.Direct && damageOverride < 0)
            SwarmsController.Instance.ShowClash(winner, loser);
        bool isVisible = winner.IsVisible && loser.IsVisible;
        if (isVisible && fightType == FightType.Sword)
            FXPool.Spawn(FXPool.PoolType.SwordImpactFx)?.Get<SwordImpactFx>()?.Init(winner, loser);
        winner.StartFight(false, true, fightType);
        winner.StrikeAt(loser.GetSwarmPosition());
        int taken = loser.TryAbsorbWithShield() ? 0 : CountSoldiersTaken(damageOverride);
        if (stunned)
            loser.GetSlowedDown();
        if (isVisible && taken > 0)
            FXPool.Spawn(FXPool.PoolType.FightTransferFx)?.Get<FightTransferFx>()?.Init(winner, loser);

        TransferSoldiers(taken);
        SwarmGroupController.ReportToLocalPlayer(winner, loser, taken);
        loser.ReduceBoidCount(taken);
        loser.StartFight(true, true, fightType);
        if (loser.IsPlayerSwarm() && TutorialController.Instance.IsInScriptedMatch)
        {
            loser.AddBoids(taken, LeaderboardController.PointIncreaseSource.MeleeAttack);
            winner.RemoveBoids(taken);
        }
        winningArmy.UpdateGroup(NetworkSwarmGroup.RequestType.Update, false);
        // the other clients take the loser's count from this package; an emptied swarm is deactivated instead
        bool isEmptied = loser.GetCurrentBoidCount() < 1;
        losingArmy.UpdateGroup(NetworkSwarmGroup.RequestType.Fight, !isEmptied);
        if (isEmptied)
            KillLoser();
        return taken;
    }

    /// <summary>The damage of the winner's level, capped at the loser's count.</summary>
    private int CountSoldiersTaken(int damageOverride)
    {
        int soldiers = loser.GetCurrentBoidCount();
        if (TutorialController.Instance.CurrentTutorialStep == TutorialSteps.IntroMatch && loser.IsPlayerSwarm())
            return soldiers > 1 ? 1 : 0;
        if (damageOverride >= 0)
            return Math.Min(damageOverride, soldiers);
        if (loser.IsGoldenGoat)
            return soldiers;
        int damage = Math.Max(1, (int)MathF.Ceiling(Balancing.Instance.GetSwarmDamage(winner.GetSwarmStrength())));
        return Math.Min(damage, soldiers);
    }

    /// <summary>
    /// The loser's nearest boids move to the winner; it keeps enough of them to represent its level and its remaining
    /// soldiers.
    /// </summary>
    private void TransferSoldiers(int taken)
    {
        loser.SortBoidsByDistanceTo(winner.GetSwarmPosition());
        var boids = loser.GetBoids();
        int boidsToKeep = Math.Max(
            Balancing.Instance.VisibleStartBoids[loser.GetSwarmStrength()],
            BoidFormation.GetVisibleCount(loser.GetCurrentBoidCount() - taken)
        );
        boidsToKeep = Math.Min(boidsToKeep, boids.Count);
        loser.RemoveBoidsFromList(winner.AddBoidsAfterFight(taken, boids, boidsToKeep, losingArmy.SoldierUpgrade));
    }

    private void KillLoser()
    {
        SwarmsController.Instance.LastWinningSwarmGroup = winner.GetGroupId();
        loser.StopAndDeactivateSwarm(false, fightType == FightType.Sword ? HitByType.Sword : HitByType.None);
        if (!winner.IsPlayerSwarm() || !winner.IsMine())
            return;
        if (winningArmy.CurrentActiveHeroEffectType == Enums.EffectType.WildStrike)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithNurgrimHeroSkill, 1);
        if (winningArmy.CurrentPowerUpManager.CurrentActivePowerUp == PowerUp.PowerUpType.PowerStar)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithPowerStar, 1);
        if (winner.CurrentSwarmState == SwarmState.Split)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithSplit, 1);
    }
}
