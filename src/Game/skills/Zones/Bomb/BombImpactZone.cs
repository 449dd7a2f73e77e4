namespace Marchwyn.ActiveSkills;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// A bomb that an army has dropped. A swarm's touch, an attack or another bomb sets it off; the master decides the
/// explosion, which hits all swarms in the blast area.
/// </summary>
public sealed class BombImpactZone : AttackZone
{
    private const float HiddenScale = 0.001f;
    private const float AppearSeconds = 1.25f;
    private const float FuseSeconds = 1;
    private const float ExplosionScale = 7;
    private const float ExplosionSeconds = 2;

    private readonly List<BombImpactZone> otherBombs = [];
    private float spawnTime;
    private float armedTime;
    private bool isRemoteTriggered;
    private bool isDue;
    private bool isExploded;

    public delegate void OnBombExplodedHandler(int ownerId, Vector3 origin);

    public static event OnBombExplodedHandler? OnBombExploded;

    /// <summary>The blast area, with a radius of 1.</summary>
    public SceneObject DamageAreaGo { get; set; }

    /// <summary>The bomb itself, with its contact shape.</summary>
    public SceneObject BombSprite { get; set; }

    /// <summary>Shown while the fuse burns down.</summary>
    public SceneObject Alarm { get; set; }

    public override void OnNetworkInstantiate(MessageInfo info)
    {
        if (View.CreationData is not [int damage, float radius, float armingSeconds, int armyId])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(info));
        (Damage, armedTime, SwarmGroupID) = (damage, armingSeconds, armyId);
        spawnTime = Time.Now;
        DamageAreaGo.LocalScale = new Vector3(radius);
        Tweens
            .Number(HiddenScale, 1, AppearSeconds, scale => Object.LocalScale = new Vector3(scale), this)
            .Ease(Ease.OutBounce);
    }

    public bool IsArmed() => Time.Now >= spawnTime + armedTime;

    public float GetTimeTillArmedInSeconds() => Math.Max(0, spawnTime + armedTime - Time.Now);

    /// <summary>A bomb that is not armed yet ignores the delay, and burns its fuse.</summary>
    public void TriggerBomb(float delay)
    {
        if (isExploded)
            return;
        if (!IsArmed())
            delay = TutorialController.Instance.CurrentDialogIndex != 0 ? GetTimeTillArmedInSeconds() : FuseSeconds;
        Alarm.SetActive(true);
        if (delay > 0)
            CallLater(nameof(ApplyDamage), delay);
        else
            ApplyDamage();
    }

    /// <summary>An attack sets the bomb off, and its army is credited with the explosion.</summary>
    public void TriggerBombByAttack(float delay, int attackerId)
    {
        (SwarmGroupID, isRemoteTriggered) = (attackerId, true);
        TriggerBomb(delay);
    }

    [PublicAPI]
    public void TriggerBombByRemote(float delay, int attackerId) => TriggerBombByAttack(delay, attackerId);

    public void TriggerRemotely(int attackerId) => TriggerBombByAttack(0, attackerId);

    public void TriggerBombByTeleporter(int attackerId) => TriggerRemotely(attackerId);

    public void TriggerBombByTerrorGoat(int attackerId) => TriggerRemotely(attackerId);

    /// <summary>The bomb appears at its army's rim, and a slow or standing army could not get away from the blast.</summary>
    internal bool IsBeingDroppedBy(SwarmController swarm) => !IsArmed() && swarm.GetGroupId() == SwarmGroupID;

    internal bool IsDroppedBy(SwarmGroupController army) => army.GetGroupID() == SwarmGroupID;

    internal void EnterBlastArea(ContactShape shape)
    {
        if (shape.Get<BombTrigger>() is { Bomb: var other } && other != this)
            otherBombs.Add(other);
        else if (shape.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm && !Targets.Contains(swarm))
            Targets.Add(swarm);
    }

    /// <summary>The fuse goes out when the last swarm leaves, unless an attack has lit it.</summary>
    internal void LeaveBlastArea(ContactShape shape)
    {
        if (shape.Get<WholeSwarmCollider>() is not { } whole)
            return;
        Targets.Remove(whole.CurrentSwarmController);
        if (Targets.Count > 0 || isRemoteTriggered)
            return;
        CancelCalls(nameof(ApplyDamage));
        isDue = false;
        Alarm.SetActive(false);
    }

    protected override void Created()
    {
        base.Created();
        Object.LocalScale = new Vector3(HiddenScale);
    }

    protected override void Enabled() => Multiplayer.Client.MasterChanged += HandleMasterChanged;

    protected override void Disabled() => Multiplayer.Client.MasterChanged -= HandleMasterChanged;

    private void ApplyDamage()
    {
        CancelCalls(nameof(ApplyDamage));
        isDue = true;
        if (Multiplayer.Client.IsMaster && !isExploded)
            View.Call(nameof(RequestShowDestroyBombFx), CallTarget.All);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestShowDestroyBombFx()
    {
        if (isExploded)
            return;
        isExploded = true;
        var tutorial = TutorialController.Instance;
        if (tutorial.CurrentTutorialStep == TutorialSteps.IntroMatch)
            Damage = TutorialDamage;
        HitTargets(
            isRemoteTriggered ? HitByType.BombByRangeAttack : HitByType.Bomb,
            LeaderboardController.PointIncreaseSource.RangeAttack,
            gainsSoldiers: false
        );
        foreach (var bomb in otherBombs)
            bomb.OrNull()?.TriggerBomb(tutorial.IsInTutorial ? 0 : FuseSeconds);
        OnBombExploded?.Invoke(SwarmGroupID, Object.Position);
        FXPool.SpawnAt(FXPool.PoolType.BombFx, Object.Position, scale: ExplosionScale);
        BombSprite.SetActive(false);
        DamageAreaGo.SetActive(false);
        CallLater(nameof(DestroyBombPowerUp), ExplosionSeconds);
    }

    private void DestroyBombPowerUp() => DestroyTargetZone();

    /// <summary>The previous master may have left before it decided.</summary>
    private void HandleMasterChanged(RoomPlayer master)
    {
        if (isDue)
            ApplyDamage();
    }
}
