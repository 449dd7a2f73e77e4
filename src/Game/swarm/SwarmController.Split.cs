/*
 * Splits the swarm in two and shows it. SplitSwarm gives up half of the soldiers, settles a
 * direction, starts the burst and hands the group a UnitValues record describing the new half.
 * Only then come the split event, the effects and, for the epic skill, the energy bullet. The
 * order matters, as the record and the effects read the position, direction and level that the
 * earlier steps leave behind.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private const int EpicSplitCard = 1033;

    public void HandleSwarmSplit(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed) =>
        SplitSwarm(shockWaveStep, shockWaveScale, isEpicSkill, duration, speed);

    /// <summary>Becomes two: half of the soldiers go on as a swarm of their own, which its army must have waiting.</summary>
    public void SplitSwarm(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed)
    {
        // Checked before anything is changed, so a split that can't get a swarm from the pool
        // costs no soldiers.
        if (!ParentGroup.Exists() || ParentGroup.GetSwarmPool().Count == 0)
            return;
        currentSwarmState = SwarmState.Split;
        movement.CancelGathering();
        float radius = SwarmCenter.GetSwarmRadius();
        // The new half gets the odd soldier, so a lone one leaves entirely: (1 + 1) / 2 = 1 goes
        // and 0 stay.
        int soldiersOfNewHalf = (boidCount + 1) / 2;
        AddVisibleBoidsForNewSwarmToGroupPool(soldiersOfNewHalf, swarmID);
        // A swarm with almost no direction bursts towards the world's origin: from (30, 0, 40)
        // that is (-0.6, 0, -0.8). It must be settled here, since the burst's animation, the new
        // half and the bullet all use it.
        if (SwarmDirection.Length() < 0.1f)
            SwarmDirection = (-movement.Position).NormalizedOrZero();
        StartSpeedUp(duration, speed);
        ParentGroup.AddSwarm(
            new UnitValues
            {
                OwnerID = groupID,
                SwarmID = swarmID,
                BoidCount = (ushort)soldiersOfNewHalf,
                SwarmState = SwarmState.Split,
                SpawnPosition = Helpers.Vector3ToVector2(movement.Position),
                SwarmDirection = Helpers.Vector3ToVector2(SwarmDirection),
                PlayerType = (byte)(isControlSwarm ? 1 : 2),
                ShieldStatesByte = ActiveSkillShield.ShieldStatesToByte(ShieldStates),
            },
            hasHero: false,
            respawn: false
        );
        OnSwarmSplit?.Invoke(this, shockWaveScale);
        ShowSplit(radius);
        if (isEpicSkill)
            SendEnergyBullet(duration, speed);
    }

    private void ShowSplit(float radius)
    {
        // The direction can still be zero if the swarm stood at the origin itself; then no effects
        // are shown.
        if (!IsVisible || SwarmDirection == Vector3.Zero)
            return;
        // Uses the level after the split, whereas the radius passed in was measured before it.
        var place = movement.Position + SwarmDirection * (GetSwarmStrength() + 1) * 2;
        var backwards = SwarmHeading.LookAlong(-SwarmDirection);
        SwarmFx.SetShockWaveFx(place, backwards, radius, SwarmSplitShockWaveCollider.Object.LocalScale.Z);
        SwarmFx.SetSplitFx(place, backwards);
    }

    /// <summary>The split runs on all clients, but there is one bullet: the army's owner's.</summary>
    private void SendEnergyBullet(int duration, float speed)
    {
        if (view.IsMine && UnitCreator.Instance.Exists())
            UnitCreator.Instance.CreateEpicSplitEnergyBullet(
                movement.Position,
                SwarmDirection,
                duration,
                speed,
                groupID,
                SkillCardController.Instance.GetSkillDataById(EpicSplitCard).Damage
            );
        // Raised even where no bullet is created, so a listener can't take it as proof that this
        // client owns one.
        OnEnergyBulletSpawned?.Invoke();
    }
}
