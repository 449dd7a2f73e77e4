namespace Marchwyn.Modes;

// The reports that the controller makes itself, from the events of the match.
public sealed partial class MissionController
{
    /// <summary>Reports the hero that the player has taken into the match.</summary>
    [PublicAPI]
    public void CheckUsedHeroAndUpgrades()
    {
        MissionTarget? usage = Player.Instance.CurrentNation.GetCurrentHero().Id switch
        {
            Hero.HeroIds.Vikings_Nurgrim => MissionTarget.NugrimUsage,
            Hero.HeroIds.Vikings_Mjoelnar => MissionTarget.MjoelnarUsage,
            Hero.HeroIds.Vikings_Bjoern => MissionTarget.BjornUsage,
            _ => null,
        };
        if (usage is { } target)
            ReportIf(!GameController.Instance.GameCanceled, MissionType.Hero, target);
    }

    [PublicAPI]
    public void HandleOnBattleWon() => CheckMission(MissionType.Battle, MissionTarget.BattleWon, 1);

    protected override void Enabled()
    {
        SwarmGroupController.OnNewSwarmGroupMoveOrder += HandleOnNewSwarmGroupMoveOrder;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        SwarmGroupController.OnShowHideGroup += HandleOnShowHideGroup;
        ActiveSkillSplit.OnGroupSplitStarted += HandleOnGroupSplitStarted;
        ActiveSkillRangeAttack.OnRangeAttackFired += HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackInitialized += HandleOnRangeAttackInitialized;
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        SwarmsController.OnPlayerSwarmHitCritical += HandleOnPlayerSwarmHitCritical;
        PowerUp.OnPowerUpCollected += HandleOnPowerUpCollected;
        PowerUpManager.OnPowerUpUsed += HandleOnPowerUpUsed;
    }

    protected override void Disabled()
    {
        SwarmGroupController.OnNewSwarmGroupMoveOrder -= HandleOnNewSwarmGroupMoveOrder;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        SwarmGroupController.OnShowHideGroup -= HandleOnShowHideGroup;
        ActiveSkillSplit.OnGroupSplitStarted -= HandleOnGroupSplitStarted;
        ActiveSkillRangeAttack.OnRangeAttackFired -= HandleOnRangeAttackFired;
        ActiveSkillRangeAttack.OnRangeAttackInitialized -= HandleOnRangeAttackInitialized;
        GUIController.OnGamePanelOpenClose -= HandleOnGamePanelOpenClose;
        SwarmsController.OnPlayerSwarmHitCritical -= HandleOnPlayerSwarmHitCritical;
        PowerUp.OnPowerUpCollected -= HandleOnPowerUpCollected;
        PowerUpManager.OnPowerUpUsed -= HandleOnPowerUpUsed;
    }

    private static bool IsLocal(int armyId) => armyId == Multiplayer.Client.LocalPlayer.Actor;

    private void ReportIf(bool hasHappened, MissionType type, MissionTarget target)
    {
        if (hasHappened)
            CheckMission(type, target, 1);
    }

    private void HandleOnNewSwarmGroupMoveOrder(int groupId, Vector3 targetPoint) =>
        ReportIf(IsLocal(groupId), MissionType.Battle, MissionTarget.Move);

    private void HandleOnPlayerKilled(int victimId, int killerId, bool isHuman, SwarmController.HitByType hitByType) =>
        ReportIf(
            !IsLocal(victimId) && (IsLocal(killerId) || !TutorialController.Instance.IsInTutorial),
            MissionType.Battle,
            MissionTarget.Army
        );

    private void HandleOnShowHideGroup(int groupId, bool isMine, bool isHuman, bool isWholeArmyHidden) =>
        ReportIf(IsLocal(groupId) && isWholeArmyHidden, MissionType.MapProp, MissionTarget.Tree);

    private void HandleOnGroupSplitStarted(int groupId) =>
        ReportIf(IsLocal(groupId), MissionType.Battle, MissionTarget.Split);

    private void HandleOnRangeAttackFired(Vector3 origin, int groupId, bool isMine, bool isPlayerGroup) =>
        ReportIf(isMine && isPlayerGroup, MissionType.Battle, MissionTarget.RangeFire);

    private void HandleOnRangeAttackInitialized(int groupId, bool isMine, bool isPlayerGroup) =>
        ReportIf(isMine && isPlayerGroup, MissionType.Battle, MissionTarget.RangeInit);

    private void HandleOnPlayerSwarmHitCritical(float delay) =>
        CheckMission(MissionType.Battle, MissionTarget.CriticalHit, 1);

    private void HandleOnPowerUpCollected(int armyId, PowerUp.PowerUpType powerUp, Vector3 origin, bool randomize) =>
        ReportIf(IsLocal(armyId), MissionType.MapProp, MissionTarget.PowerUp);

    private void HandleOnPowerUpUsed(SwarmGroupController army, PowerUp.PowerUpType powerUp, Vector3 origin) =>
        ReportIf(
            army.IsMine() && powerUp == PowerUp.PowerUpType.BoidMagnet,
            MissionType.PowerUp,
            MissionTarget.BoidMagnetUsage
        );

    // the panel and the markers come back after a respawn
    private void HandleOnGamePanelOpenClose(bool isAnyGamePanelOpen)
    {
        if (!isAnyGamePanelOpen && currentMission is { } mission && !mission.IsDone())
            OnMissionCreated?.Invoke(mission);
    }
}
