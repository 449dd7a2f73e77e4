/*
 * Waits at the target until the volley lands, then damages what is inside. CheckCreation compares
 * a creation record with the cards and returns null or the reason to refuse it. ReadCreationData
 * stores the values, which Started needs to launch the arrows so that they land as the delay ends.
 * At the impact, PlayImpactEffects picks the effects by stars, and Hit deals the damage and sets
 * off the bombs.
 */
namespace Marchwyn.ActiveSkills;

using static Marchwyn.ActiveSkills.AttackCreationRules;

/// <summary>The place where a volley comes down. It hits the shooter's own swarms too.</summary>
public sealed class RangeAttackTargetZone : TimedAttackZone, IContactEntered
{
    private const int MaxMediumQualityFireballs = 4;
    private const float FireballHeight = 0.1f;

    /// <summary>
    /// Holds the card's number of stars, which picks the arrows and the impact effects.
    /// </summary>
    private byte rangeAttackUpgradeState;
    private Enums.Direction direction;
    /// <summary>
    /// Taken when the zone is created, so swarms lost or split off while the arrows fly don't
    /// change the number of fireballs. It is 1 if the army can't be found.
    /// </summary>
    private int firedSwarms;

    public delegate void OnRangeAttackArrowsHitTargetAreaHandler(int ownerId, Vector3 origin);

    /// <summary>A volley has landed on screen.</summary>
    public static event OnRangeAttackArrowsHitTargetAreaHandler? OnRangeAttackArrowsHitTargetArea;

    public ArrowVolley Volley { get; set; }

    /// <summary>Warns bots. Lightning strikes too soon for that.</summary>
    public void ContactEntered(ContactShape other) =>
        other.Get<WholeSwarmCollider>()?.CurrentSwarmController.ParentGroup.OrNull()?.HandleRangeAttackZoneEntered();

    internal static string? CheckCreation(ObjectRecord creation, RoomPlayer sender)
    {
        // The types must match exactly, and so must the count of six values. The direction arrives
        // as an int, so a number outside the enum is refused here.
        if (
            creation.Values is not [int damage, float size, float delay, byte stars, int armyId, int direction]
            || !Enum.IsDefined((Enums.Direction)direction)
        )
            return Unreadable;
        var balancing = Balancing.Instance;
        // The damage is compared with cards of the same stars only, so a low tier can't come with
        // the damage of a higher one. The radius is checked against the strongest army's, not the
        // sender's.
        bool isWithinRecords =
            IsWithin(size, ActiveSkillRangeAttack.GetImpactRadius(balancing.SwarmRadius.Count - 1))
            && IsAbout(delay, balancing.RangeAttackDelay)
            && AnyCard(ActiveSkillType.RangeAttack, card => card.Stars == stars && IsWithin(damage, card.Damage));
        if (!isWithinRecords)
            return TooStrong;
        // An epic shot creates three zones at once, which must all fit into one cooldown.
        int volleys = stars == ActiveSkillData.EpicStars ? ActiveSkillRangeAttack.EpicVolleys : 1;
        return CheckUse(creation, sender, armyId, ActiveSkillRangeAttack.ShortestCoolDown, volleys);
    }

    protected override void Started()
    {
        // The swarm nearest to the target stands for the whole army as the arrows' origin. Without
        // an army or a swarm no arrows fly, but the zone still hits.
        if (Attacker?.GetSwarms().FindNearest(Object.Position) is { } shooter)
            Volley.Launch(shooter.GetSwarmPosition(), Object.Position, Size, SecondsUntilHit, rangeAttackUpgradeState);
    }

    protected override void ReadCreationData(IReadOnlyList<object?> values)
    {
        if (values is not [int damage, float size, float delay, byte stars, int armyId, int facing])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(values));
        (Damage, Size, Delay, rangeAttackUpgradeState, SwarmGroupID) = (damage, size, delay, stars, armyId);
        direction = (Enums.Direction)facing;
        firedSwarms = Attacker?.GetSwarmCount() ?? 1;
    }

    protected override void PlayImpactEffects()
    {
        switch (rangeAttackUpgradeState)
        {
            case 1:
                FXPool.SpawnAt(FXPool.PoolType.ArrowHitFX_1, Object.Position, scale: Size);
                break;
            case 2 or 3:
                FXPool.SpawnAt(FXPool.PoolType.ArrowHitFX_2, Object.Position, scale: Size);
                StartRoutine(CreateFireballImpacts(CountFireballs()));
                break;
            case 4:
                FXPool.SpawnAt(FXPool.PoolType.RangeAttackHitEpic, Object.Position, scale: Size);
                break;
        }
    }

    protected override void Hit()
    {
        ArrowsHitGround();
        HitTargets(
            SwarmController.HitByType.RangeAttack,
            LeaderboardController.PointIncreaseSource.RangeAttack,
            gainsSoldiers: true
        );
        // Each bomb goes off in the shooter's name. The mission counts bombs one by one, and only
        // on the client whose own army fired, since a player's army has the player's actor number
        // as its id.
        foreach (var bomb in Bombs)
        {
            bomb.TriggerRemotely(SwarmGroupID);
            if (SwarmGroupID == Multiplayer.Client.LocalPlayer.Actor)
                MissionController.Instance.CheckMission(
                    MissionType.RangeAttack,
                    MissionTarget.RangeAttackBombRemoval,
                    1
                );
        }
    }

    private void ArrowsHitGround()
    {
        if (SpriteRenderer.IsInView)
            OnRangeAttackArrowsHitTargetArea?.Invoke(SwarmGroupID, Object.Position);
    }

    /// <summary>
    /// Medium quality shows half the swarms' number, rounded up and at most 4: 1 swarm gives 1, 5
    /// give 3 and 9 give 4. Low shows one, and higher settings show one for each swarm.
    /// </summary>
    private int CountFireballs() =>
        OptionController.Instance.CurrentQuality switch
        {
            Enums.Quality.Low => 1,
            Enums.Quality.Medium => Math.Clamp((firedSwarms + 1) / 2, 1, MaxMediumQualityFireballs),
            _ => firedSwarms,
        };

    private IEnumerator<Wait> CreateFireballImpacts(int count)
    {
        var random = RandomNumbers.Shared;
        var rotation = Helpers.Yaw(direction < Enums.Direction.Down ? 90 : 270);
        for (int i = 0; i < count; i++)
        {
            // The square root spreads the impacts evenly over the area. A quarter of a circle's
            // area lies within half its radius, and a random 0.25 gives just that half; without
            // the root they would crowd at the center.
            var offset = Helpers.PolarToCartVec3(random.Range(0f, 360f), Size * MathF.Sqrt(random.Range(0f, 1f)));
            FXPool.SpawnAt(
                FXPool.PoolType.FireballDown,
                Object.Position + offset with { Y = FireballHeight },
                rotation
            );
            // The pause makes the fireballs land one after another: four of them start within
            // about 0.24 to 0.48 seconds.
            yield return Wait.Seconds(random.Range(0.08f, 0.16f));
        }
    }
}
