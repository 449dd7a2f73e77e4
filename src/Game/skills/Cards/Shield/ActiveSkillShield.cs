/*
 * Raises an army's shields and passes on the stun of an epic one. UseSkill sends
 * RequestActivateShield, which activates the shields, the cooldown and the wear on each client.
 * When an epic ray touches an enemy, the collider's static event reaches the handler here, which
 * sends the stun to all and takes the used shield away.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>
/// Gives every swarm a shield for each star, at most three. An epic shield also stuns the first enemy that it touches,
/// and is used up by that.
/// </summary>
public sealed class ActiveSkillShield : ActiveSkill
{
    public delegate void OnShieldActivateHandler(int groupId);

    public static event OnShieldActivateHandler? OnShieldActivated;

    /// <summary>The three shields are sent as decimal digits: 101 means the first and the third.</summary>
    public static bool[] ShieldStatesFromByte(byte states) => [states > 99, states % 100 > 9, states % 10 > 0];

    /// <summary>
    /// The inverse of ShieldStatesFromByte, for an array of at least three flags. The first and
    /// second shield give 110; the highest value, 111, fits into a byte.
    /// </summary>
    public static byte ShieldStatesToByte(bool[] states) =>
        (byte)((states[0] ? 100 : 0) + (states[1] ? 10 : 0) + (states[2] ? 1 : 0));

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        SendActivateShield();
        return true;
    }

    public void SendActivateShield() => View.Call(nameof(RequestActivateShield), CallTarget.All);

    public void SendSwarmsToStun(int[] swarmIds) =>
        View.Call(nameof(RequestOnSendSwarmsToStunFromEpicShield), CallTarget.All, swarmIds);

    protected override void Enabled()
    {
        base.Enabled();
        // The event is static and would keep this skill alive and called, so Disabled has to
        // remove the handler again.
        EpicShieldEnergyRayCollider.OnEpicShieldEnergyRaySwarmCollision += HandleOnEpicShieldEnergyRaySwarmCollision;
    }

    protected override void Disabled()
    {
        base.Disabled();
        EpicShieldEnergyRayCollider.OnEpicShieldEnergyRaySwarmCollision -= HandleOnEpicShieldEnergyRaySwarmCollision;
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestActivateShield(MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        foreach (var swarm in SwarmGroupController.GetSwarms())
            swarm.ActivateShield(ActiveSkillData.Stars);
        OnShieldActivated?.Invoke(SwarmGroupController.GetGroupID());
        StartCoolDown();
        ReduceSkillHealth();
    }

    /// <summary>
    /// Accepted from the master only, which is also where the rays report their contacts.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestOnSendSwarmsToStunFromEpicShield(int[] swarmIds) => Stun(swarmIds);

    private void HandleOnEpicShieldEnergyRaySwarmCollision(int[] swarmIds, int ownerSwarmGroupId, int shieldId)
    {
        // Each shield skill hears the rays of all armies, so those of others are dropped here.
        if (ownerSwarmGroupId != SwarmGroupController.GetGroupID())
            return;
        SendSwarmsToStun(swarmIds);
        // The shield with this index goes from every swarm of the army, not just from the one that
        // was touched. The loop runs over a copy, so it doesn't depend on the army's list staying
        // unchanged.
        foreach (var swarm in SwarmGroupController.GetSwarms().ToArray())
            swarm.RemoveShield(shieldId);
    }
}
