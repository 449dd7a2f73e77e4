namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Fights: the master decides them, every client applies them to its own copies.</summary>
public sealed partial class SwarmGroupController
{
    public void SendFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        FightType fightType
    )
    {
        var swarms = SwarmsController.Instance;
        if (
            fightType == FightType.Sword
            && swarms.GetSwarmControllerOfSwarmId(losingSwarmId) is { IsGoldenGoat: true } goat
            && swarms.GetSwarmControllerOfSwarmId(winningSwarmId) is { } attacker
        )
            SendGoldenGoatCollision(goat.GetGroupId(), attacker.GetGroupId());
        else
            networkSwarmGroup.SendFightSwarms(winningSwarmId, losingSwarmId, stunned, damageOverride, fightType);
    }

    public void RequestFightSwarms(
        int winningSwarmId,
        int losingSwarmId,
        bool stunned,
        int damageOverride,
        FightType fightType
    )
    {
        var swarms = SwarmsController.Instance;
        if (
            swarms.GetSwarmControllerOfSwarmId(winningSwarmId) is not { ParentGroup: not null } winner
            || swarms.GetSwarmControllerOfSwarmId(losingSwarmId) is not { ParentGroup: not null } loser
        )
        {
            DebugController.LogWarning(
                "### RequestFightSwarms - swarm lose or win is null"
                    + $" - swarmIDWinning: {winningSwarmId} swarmIDLosing: {losingSwarmId}"
            );
            return;
        }
        // a sword or a hero's shield strikes without a clash
        if (fightType == FightType.Direct && damageOverride < 0)
            swarms.ShowClash(winner, loser);
        bool isVisible = winner.IsVisible && loser.IsVisible;
        if (isVisible && fightType == FightType.Sword)
            FXPool.Spawn(FXPool.PoolType.SwordImpactFx)?.Get<SwordImpactFx>()?.Init(winner, loser);
        winner.StartFight(false, true, fightType);
        winner.StrikeAt(loser.GetSwarmPosition());
        int taken = loser.TryAbsorbWithShield() ? 0 : CountSoldiersTaken(winner, loser, damageOverride);
        if (stunned)
            loser.GetSlowedDown();
        if (isVisible && taken > 0)
            FXPool.Spawn(FXPool.PoolType.FightTransferFx)?.Get<FightTransferFx>()?.Init(winner, loser);

        TransferSoldiers(winner, loser, taken);
        ReportToLocalPlayer(winner, loser, taken);
        loser.ReduceBoidCount(taken);
        loser.StartFight(true, true, fightType);
        if (loser.IsPlayerSwarm() && TutorialController.Instance.IsInScriptedMatch)
        {
            loser.AddBoids(taken, LeaderboardController.PointIncreaseSource.MeleeAttack);
            winner.RemoveBoids(taken);
        }
        winner.ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Update, false);
        // the other clients take the loser's count from this package; an emptied swarm is deactivated instead
        bool isEmptied = loser.GetCurrentBoidCount() < 1;
        loser.ParentGroup.UpdateGroup(NetworkSwarmGroup.RequestType.Fight, !isEmptied);
        if (isEmptied)
            KillLoser(winner, loser, fightType);
        OnSwarmWonFight?.Invoke(winner, taken);
    }

    /// <summary>The damage of the winner's level, capped at the loser's count.</summary>
    private static int CountSoldiersTaken(SwarmController winner, SwarmController loser, int damageOverride)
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

    /// <summary>The loser's nearest boids move to the winner; it keeps enough of them to represent its level.</summary>
    private static void TransferSoldiers(SwarmController winner, SwarmController loser, int taken)
    {
        loser.SortBoidsByDistanceTo(winner.GetSwarmPosition());
        var boids = loser.GetBoids();
        int boidsToKeep = Math.Min(boids.Count, Balancing.Instance.VisibleStartBoids[loser.GetSwarmStrength()]);
        loser.RemoveBoidsFromList(
            winner.AddBoidsAfterFight(taken, boids, boidsToKeep, loser.ParentGroup!.SoldierUpgrade)
        ); // checked in RequestFightSwarms
    }

    private static void ReportToLocalPlayer(SwarmController winner, SwarmController loser, int taken)
    {
        if (winner.IsPlayerSwarm() && winner.IsMine())
        {
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Soldier, taken);
            OnSwarmDealDamage?.Invoke(winner, loser, taken);
        }
        if (loser.IsPlayerSwarm() && loser.IsMine())
            OnSwarmReceiveDamage?.Invoke(loser, winner, taken);
    }

    private static void KillLoser(SwarmController winner, SwarmController loser, FightType fightType)
    {
        SwarmsController.Instance.LastWinningSwarmGroup = winner.GetGroupId();
        loser.StopAndDeactivateSwarm(false, fightType == FightType.Sword ? HitByType.Sword : HitByType.None);
        if (!winner.IsPlayerSwarm() || !winner.IsMine())
            return;
        var army = winner.ParentGroup!; // checked in RequestFightSwarms
        if (army.CurrentActiveHeroEffectType == Enums.EffectType.WildStrike)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithNurgrimHeroSkill, 1);
        if (army.CurrentPowerUpManager.CurrentActivePowerUp == PowerUp.PowerUpType.PowerStar)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithPowerStar, 1);
        if (winner.CurrentSwarmState == SwarmState.Split)
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.KillWithSplit, 1);
    }
}
