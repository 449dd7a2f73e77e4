namespace Marchwyn.ActiveSkills;

using static Marchwyn.Core.LeaderboardController;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>A networked object with which an army hits swarms. The master decides whom it hits.</summary>
public abstract class AttackZone : Component, INetworkCreated
{
    /// <summary>Wipes out any swarm, for the tutorial's staged hits.</summary>
    protected const int TutorialDamage = 1000;

    private bool isSpent;

    protected NetworkView View { get; private set; }

    /// <summary>The id of the attacking army.</summary>
    protected int SwarmGroupID { get; set; }

    /// <summary>The soldiers that a hit swarm loses.</summary>
    protected int Damage { get; set; }

    protected List<SwarmController> Targets { get; } = [];

    /// <summary>None when the army has left the match since.</summary>
    protected SwarmGroupController? Attacker => SwarmsController.Instance.GetSwarmGroupByID(SwarmGroupID);

    public abstract void OnNetworkInstantiate(MessageInfo info);

    /// <summary>Hides the zone; its owner destroys it on all clients.</summary>
    public virtual void DestroyTargetZone()
    {
        isSpent = true;
        CancelCalls();
        Object.SetActive(false);
        if (View.IsMine)
            Multiplayer.Destroy(Object);
    }

    protected override void Created()
    {
        View = Object.GetRequired<NetworkView>();
        // not in Enabled: a spent zone is inactive
        Multiplayer.Client.MasterChanged += HandleOnMasterChanged;
    }

    protected override void Destroyed() => Multiplayer.Client.MasterChanged -= HandleOnMasterChanged;

    /// <summary>Has the master send a hit for each target, and the attacker's points for the enemies among them.</summary>
    /// <param name="gainsSoldiers">The attacker gains the damage in soldiers for each enemy swarm that is hit.</param>
    protected void HitTargets(HitByType hitType, PointIncreaseSource source, bool gainsSoldiers)
    {
        if (!Multiplayer.Client.IsMaster)
            return;
        int points = 0;
        foreach (var swarm in Targets)
        {
            if (!swarm.Exists() || !swarm.Object.IsActive || swarm.IsInvincible() || !swarm.ParentGroup.Exists())
                continue;
            bool isEnemy = swarm.GetGroupId() != SwarmGroupID;
            if (isEnemy)
                points += Math.Min(Damage, swarm.GetCurrentBoidCount());
            swarm.ParentGroup.SendHitByAttack(swarm.GetSwarmId(), SwarmGroupID, Damage, hitType);
            if (isEnemy && gainsSoldiers)
                Attacker?.SendAttackSuccess(SwarmGroupID, Damage, hitType);
        }
        if (points > 0)
            Attacker?.SendAttackScore(points, source);
    }

    /// <summary>The previous master may have left before it destroyed a bot's zone.</summary>
    private void HandleOnMasterChanged(RoomPlayer master)
    {
        if (isSpent && View.IsMine)
            Multiplayer.Destroy(Object);
    }
}
