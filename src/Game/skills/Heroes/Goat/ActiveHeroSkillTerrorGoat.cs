/*
 * Turns the uses of one skill into remote calls that every client applies to its own copy of the
 * goat. UseSkill picks the call by the parameter's type and the goat's state; each Request method
 * checks it and hands it to a private method. The army's owner creates the goat in Started, and
 * the goat's creation event registers it as GroupTerrorGoat. A run goes through turns to the
 * explosion, which starts the cooldown; once the goat is gone, ScheduleRecovery leads to a last
 * call that frees the army.
 */
namespace Marchwyn.ActiveSkills;

using System.ComponentModel.DataAnnotations;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// Lets the army's goat loose, and sends its turns and its explosion to all clients. The army stands meanwhile.
/// </summary>
public sealed class ActiveHeroSkillTerrorGoat : ActiveSkill
{
    private const float StartGap = 6;
    private const float BorderGap = 30;
    private const float MinHeadingLength = 0.05f;
    /// <summary>
    /// Counts from the goat's Deactivate, which follows the blast by 2 seconds, so the army is
    /// freed about 5 seconds after an explosion.
    /// </summary>
    private const float RecoverySeconds = 3;

    /// <summary>
    /// Set when the delay has ended, cleared by CancelRecovery; while it is set, a new master sends
    /// the release again.
    /// </summary>
    private bool isRecoveryDue;

    private TerrorGoat? Goat => SwarmGroupController.GroupTerrorGoat.OrNull();

    /// <summary>Not while the goat is out: the cooldown only starts with its explosion.</summary>
    public override bool CanUseSkill() => base.CanUseSkill() && Goat is { Object.IsSelfActive: false };

    /// <summary>
    /// Without a parameter it starts the goat; a Vector3 turns it, a Vector2 explodes it there, and a bool forces that.
    /// </summary>
    public override bool UseSkill(object? param)
    {
        // A parameter that doesn't fit the goat's state ends in the default: a Vector2 in the
        // goat's first second, for example. True means that the call was sent, not that the
        // clients accepted it.
        switch (param, Goat)
        {
            // Only the type counts here, so false forces the explosion as well. CanExplode is not
            // asked.
            case (bool, { IsTerrorGoatActive: true } goat):
                SendExplodeTerrorGoat(Helpers.Vector3ToVector2(goat.GetPosition()), true);
                return true;
            case (Vector2 position, { CanExplode: true }):
                SendExplodeTerrorGoat(position, false);
                return true;
            case (Vector3 direction, { IsTerrorGoatActive: true }):
                SendMoveTerrorGoat(direction);
                return true;
            case (null, _) when CanUseSkill():
                StartActivateTerrorGoat();
                return true;
            default:
                return false;
        }
    }

    public void SendExplodeTerrorGoat(Vector2 position, bool forceExplosion) =>
        View.Call(nameof(RequestSendOnTerrorGoatExplode), CallTarget.All, position, (byte)(forceExplosion ? 1 : 0));

    public void SendMoveTerrorGoat(Vector3 direction) =>
        View.Call(nameof(RequestSendOnTerrorGoatMove), CallTarget.All, Helpers.Vector3ToVector2(direction));

    /// <summary>The goat starts ahead of the hero's swarm, and inside the arena.</summary>
    public void StartActivateTerrorGoat()
    {
        var army = SwarmGroupController;
        var (position, direction) = (army.GetGroupCenter(), army.GetSwarmDirection());
        if (army.GetSwarms().FindLast(static swarm => swarm.HasHero) is { } heroSwarm)
        {
            // A standing army has no heading, so the goat runs towards the origin, the arena's
            // centre: from (30, 0, 40) it heads along (-0.6, 0, -0.8).
            if (direction.Length() < MinHeadingLength)
                direction = (-heroSwarm.GetSwarmPosition()).NormalizedOrZero();
            position = heroSwarm.GetSwarmPosition() + direction * (army.GetWholeSwarmGroupRadius() + StartGap);
        }
        var half = EnvironmentController.Instance.GetEnvironmentDimension() / 2;
        TurnInward(ref position.X, ref direction.X, half.X);
        TurnInward(ref position.Z, ref direction.Z, half.Y);
        View.Call(nameof(RequestStartActivateTerrorGoat), CallTarget.All, position, direction);
    }

    /// <summary>Due on every client, because a bot may pass to another master before it is sent.</summary>
    public void StartDeactivateTerrorGoat()
    {
        isRecoveryDue = true;
        if (IsMine())
            SendOnTerrorGoatDeactivate();
    }

    public void SendOnTerrorGoatDeactivate() => View.Call(nameof(RequestOnTerrorGoatDeactivate), CallTarget.All);

    /// <summary>Called by the goat when it has gone from the battlefield.</summary>
    internal void ScheduleRecovery() => CallLater(nameof(StartDeactivateTerrorGoat), RecoverySeconds);

    // not with the record: the army is not registered then, and a joiner has yet to receive a bot's goat
    protected override void Started() => CreateGoat();

    protected override void Enabled()
    {
        base.Enabled();
        // Must be in place before CreateGoat runs: the goat announces itself through this event,
        // and without the handler Goat stays null.
        TerrorGoat.OnTerrorGoatCreated += HandleOnTerrorGoatCreated;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        Multiplayer.Client.PlayerJoined += HandlePlayerJoined;
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
    }

    protected override void Disabled()
    {
        base.Disabled();
        TerrorGoat.OnTerrorGoatCreated -= HandleOnTerrorGoatCreated;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        Multiplayer.Client.PlayerJoined -= HandlePlayerJoined;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
    }

    /// <summary>
    /// Handles one axis. With a half size of 100, a position of 104 becomes 74 with direction -1,
    /// and -100 becomes -70 with direction 1; 99 stays as it is. A start more than 30 beyond the
    /// border is still outside afterwards, and the goat's own Place clamps it.
    /// </summary>
    private static void TurnInward(ref float position, ref float direction, float halfSize)
    {
        if (Math.Abs(position) < halfSize)
            return;
        direction = -Math.Sign(position);
        position += direction * BorderGap;
    }

    private void CreateGoat()
    {
        // Only the owner creates the goat, and only while none is registered; on each client
        // HandleOnTerrorGoatCreated registers the copy.
        if (Goat is null && View.IsCurrent && IsMine() && ActiveSkillData.SkillType == ActiveSkillType.TerrorGoat)
            UnitCreator.Instance.CreateTerrorGoat(SwarmGroupController.GetGroupID());
    }

    private void ActivateTerrorGoat(Vector3 position, Vector3 direction, float lifeTime)
    {
        if (Goat is not { } goat)
            return;
        var army = SwarmGroupController;
        // A release left over from the last run would free the army in the middle of this one.
        CancelRecovery();
        // before the goat is out, because the army takes no orders then
        if (IsMine())
            army.MoveToSwarmCenter(army.GetGroupCenter());
        // DeactivateTerrorGoat frees the army only while it is still in this state.
        army.SetCurrentSwarmState(SwarmState.TerrorGoat);
        // Damage is for the explosion, Optional for the contacts with swarms.
        goat.Activate(position, direction, lifeTime, ActiveSkillData.Damage, (int)ActiveSkillData.Optional);
        foreach (var swarm in army.GetSwarms())
        {
            swarm.ChangeState(SwarmState.TerrorGoat);
            swarm.CurrentSubSwarmState = SubSwarmState.Normal;
        }
    }

    private void MoveTerrorGoat(Vector3 direction) => Goat?.Move(direction);

    private void ExplodeTerrorGoat(Vector3 position, bool forceExplosion)
    {
        // A missing goat gives null, which counts as false. A second explosion call finds the goat
        // no longer roaming, so the cooldown isn't started twice.
        if (Goat?.StartExplosion(position, forceExplosion) == true)
            StartCoolDown();
    }

    private void DeactivateTerrorGoat()
    {
        CancelRecovery();
        // the army may have respawned or become the golden goat since
        var army = SwarmGroupController;
        if (army.GetCurrentSwarmState() != SwarmState.TerrorGoat)
            return;
        army.ReturnToNormalState();
        army.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }

    /// <summary>
    /// Clears both stages: the flag of a release already due and the delayed call still waiting.
    /// </summary>
    private void CancelRecovery()
    {
        isRecoveryDue = false;
        CancelCalls(nameof(StartDeactivateTerrorGoat));
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestStartActivateTerrorGoat(Vector3 position, Vector3 direction, MessageInfo info)
    {
        if (!AcceptsStateChange() || !AcceptsUse(info))
            return;
        ActivateTerrorGoat(position, direction, ActiveSkillData.Duration);
        SwarmGroupController.ReportHeroSkillUsed();
    }

    /// <summary>Shows a joiner the goat that is already out.</summary>
    [RemoteCall(From = Sender.Owner)]
    private void RequestResumeTerrorGoat(Vector3 position, Vector3 direction, float secondsLeft, MessageInfo info)
    {
        // A goat that already roams here keeps its deadlines. The time left is capped by the
        // skill's duration: with 10 seconds, 4 stays 4 and 25 becomes 10.
        if (Goat is { IsTerrorGoatActive: false } && AcceptsUse(info, nameof(RequestStartActivateTerrorGoat)))
            ActivateTerrorGoat(position, direction, Math.Min(secondsLeft, ActiveSkillData.Duration));
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestSendOnTerrorGoatMove(Vector2 direction)
    {
        if (AcceptsCall())
            MoveTerrorGoat(Helpers.Vector2ToVector3(direction));
    }

    /// <summary>The master forces the explosion when the army has lost its last swarm.</summary>
    [RemoteCall]
    private void RequestSendOnTerrorGoatExplode(Vector2 position, [Range(0, 1)] byte forceExplosion, MessageInfo info)
    {
        // The attribute names no sender, unlike those of the other calls, because both the owner
        // and the master may send this one.
        if (!info.IsFromOwner && !info.IsFromMaster)
            DebugController.LogWarning($"the explosion of {Name}'s goat is ignored: {info.Sender} sent it");
        else if (AcceptsCall())
            ExplodeTerrorGoat(Helpers.Vector2ToVector3(position), forceExplosion == 1);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnTerrorGoatDeactivate()
    {
        if (AcceptsCall())
            DeactivateTerrorGoat();
    }

    private void HandleOnTerrorGoatCreated(TerrorGoat terrorGoat)
    {
        if (terrorGoat.GroupId != SwarmGroupController.GetGroupID())
            return;
        terrorGoat.Object.SetParent(Object);
        terrorGoat.Init(SwarmGroupController);
        SwarmGroupController.GroupTerrorGoat = terrorGoat;
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        if (mission.LiveMissionType == LiveMissionType.GoldenGoat)
            Goat?.InitExplosion();
    }

    private void HandlePlayerJoined(RoomPlayer player)
    {
        // The seconds left are sent instead of a deadline, since Activate counts them from the
        // joiner's own clock.
        if (View.IsCurrent && IsMine() && Goat is { IsTerrorGoatActive: true } goat)
            View.Call(
                nameof(RequestResumeTerrorGoat),
                player,
                goat.GetPosition(),
                goat.GetDirection(),
                goat.SecondsLeft
            );
    }

    private void HandleMasterChanged(RoomPlayer master)
    {
        if (isRecoveryDue)
            StartDeactivateTerrorGoat();
    }
}
