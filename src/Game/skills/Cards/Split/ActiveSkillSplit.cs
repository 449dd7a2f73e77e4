/*
 * Carries a split from the army's owner to all clients. UseSkill picks the swarms and sends their
 * ids, RequestOnSplit checks the call on each receiver, Split hands the card's values to the
 * swarms, and BlockNextSplit then starts the cooldown or marks the skill NotUsable. From
 * NotUsable, a later change of the army's size starts the cooldown once the army is fit to split
 * again. Stuns take a second path: the master raises the shock wave's event and sends the swarm
 * ids to all clients.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>
/// Splits every swarm that is big enough: one half dashes ahead behind a shock wave that stuns enemies.
/// </summary>
public sealed class ActiveSkillSplit : ActiveSkill
{
    public delegate void OnGroupSplitStartedHander(int groupId);

    public static event OnGroupSplitStartedHander? OnGroupSplitStarted;

    public override bool CanUseSkill() =>
        base.CanUseSkill()
        && !(SwarmGroupController.IsPlayerGroup() && InputController.Instance.ActionFreezeCoolDownIsActive)
        && IsSwarmBigEnoughToBeSplitted();

    /// <summary>
    /// A split can double the number of swarms, so only an army of at most half the maximum passes:
    /// with a MaxSplitAmount of 8, 4 swarms may split and 5 may not. One big swarm is enough.
    /// </summary>
    public bool IsSwarmBigEnoughToBeSplitted() =>
        SwarmGroupController.GetSwarmCount() <= Balancing.Instance.MaxSplitAmount / 2
        && SwarmGroupController.GetSwarms().Exists(IsBigEnough);

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        var army = SwarmGroupController;
        if (!army.IsPlayerGroup())
            army.AiVision.OrNull()?.SetAiActionCooldown(AiVision.AiAction.Split, 1);
        // The ids are chosen once, by the sender, so clients whose boid counts differ still split
        // the same swarms.
        SendSplit([.. army.GetSwarms().Where(IsBigEnough).Select(static swarm => swarm.GetSwarmId())]);
        return true;
    }

    public void SendSplit(int[] splitIds) => View.Call(nameof(RequestOnSplit), CallTarget.All, splitIds);

    public void SendSwarmsToStun(int[] swarmIds) =>
        View.Call(nameof(RequestOnSendSwarmsToStun), CallTarget.All, swarmIds);

    public void Split(int[] splitSwarmIds)
    {
        var (army, card) = (SwarmGroupController, ActiveSkillData);
        // The loop runs on a copy, so it stays intact if a split adds a swarm to the army's list.
        foreach (var swarm in army.GetSwarms().ToArray())
        {
            if (splitSwarmIds.Contains(swarm.GetSwarmId()))
                swarm.HandleSwarmSplit(card.Stars, card.Damage, card.IsEpicSkill(), card.Duration, card.Speed);
        }
        if (army.IsMine())
            ReportToMissions();
        OnGroupSplitStarted?.Invoke(army.GetGroupID());
    }

    protected override void Enabled()
    {
        base.Enabled();
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged += HandleOnPlayerSwarmGroupSizeChanged;
        SwarmSplitShockWaveCollider.OnSwarmsToStun += HandleOnSwarmsToStun;
    }

    protected override void Disabled()
    {
        base.Disabled();
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged -= HandleOnPlayerSwarmGroupSizeChanged;
        SwarmSplitShockWaveCollider.OnSwarmsToStun -= HandleOnSwarmsToStun;
    }

    private static bool IsBigEnough(SwarmController swarm) =>
        swarm.GetCurrentBoidCount() >= Balancing.Instance.MinSizeForSplit;

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnSplit(int[] splitSwarmIds, MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        var army = SwarmGroupController;
        // a pooled swarm is no offence: it may have fallen while the call was on its way
        if (!splitSwarmIds.All(id => army.GetSwarmFromGroupPool(id) is not null))
        {
            DebugController.LogWarning($"{nameof(RequestOnSplit)} on {Name} is ignored: it names foreign swarms");
            return;
        }
        army.IsSplitActive = true;
        Split(splitSwarmIds);
        BlockNextSplit();
        if (Multiplayer.Client.IsMaster)
            army.UpdateGroup(NetworkSwarmGroup.RequestType.Split, true);
        // Wear comes last because it can cost the army the card, and Split reads the card's
        // values.
        ReduceSkillHealth();
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestOnSendSwarmsToStun(int[] swarmIds) => Stun(swarmIds);

    /// <summary>The cooldown only starts once the army could split again.</summary>
    private void BlockNextSplit()
    {
        if (CanUseSkill())
            StartCoolDown();
        else
            SkillState = ActiveSkillState.NotUsable;
        // Set after the check above, because CanUseSkill refuses a player's group while this flag
        // is on and would lead to NotUsable.
        if (SwarmGroupController.IsMine())
            InputController.Instance.ActionFreezeCoolDownIsActive = true;
    }

    private void ReportToMissions()
    {
        var missions = MissionController.Instance;
        if (SwarmGroupController.GetSwarmCount() == 2)
            missions.CheckMission(MissionType.Split, MissionTarget.SplitMaxUsage, 1);
        if (SwarmGroupController.CurrentPowerUpManager.CurrentActivePowerUp == PowerUp.PowerUpType.PowerStar)
            missions.CheckMission(MissionType.Split, MissionTarget.SplitUsageWhilePowerStar, 1);
    }

    private void HandleOnPlayerSwarmGroupSizeChanged(int playerId, int newAmount, Color color)
    {
        // Ends the wait that BlockNextSplit began. With a MaxSplitAmount of 8, an army of 6 swarms
        // waits until 4 or fewer are left and one of them is big enough.
        if (
            playerId == SwarmGroupController.GetGroupID()
            && StateWithCard == ActiveSkillState.NotUsable
            && IsSwarmBigEnoughToBeSplitted()
        )
            StartCoolDown();
    }

    /// <summary>
    /// The event is static and reports the swarms of all armies, so each army forwards only its
    /// own.
    /// </summary>
    private void HandleOnSwarmsToStun(int[] swarmIds, int groupId)
    {
        if (groupId == SwarmGroupController.GetGroupID())
            SendSwarmsToStun(swarmIds);
    }
}
