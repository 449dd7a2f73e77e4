namespace Marchwyn.ActiveSkills;

/// <summary>The explosion of a terror goat: it hits the enemy swarms and the bombs within its radius.</summary>
public sealed class TerrorGoatBomb : Component
{
    private const float BlastSeconds = 2;

    private readonly List<SwarmController> otherSwarms = [];
    private readonly List<BombImpactZone> otherBombs = [];
    private TerrorGoat terrorGoatParentScript;
    private bool isExploded;

    public delegate void OnTerrorGoatBombExplosionStartedHandler(int ownerId, Vector3 explosionPosition);

    public static event OnTerrorGoatBombExplosionStartedHandler? OnTerrorGoatBombExplosionStarted;

    public delegate void OnTerrorGoatBombExplosionFinishedHandler(int ownerId);

    public static event OnTerrorGoatBombExplosionFinishedHandler? OnTerrorGoatBombExplosionFinished;

    /// <summary>The soldiers that each swarm loses.</summary>
    public int Damage { private get; set; }

    public void Init(TerrorGoat terrorGoatParent)
    {
        terrorGoatParentScript = terrorGoatParent;
        Damage = Balancing.Instance.HeroTerrorGoatBombBoidDamage;
        Reset();
    }

    public void Reset()
    {
        isExploded = false;
        otherSwarms.Clear();
        otherBombs.Clear();
        CancelCalls(nameof(FinishExplosion));
    }

    /// <summary>Lists a bomb or an enemy swarm for the blast.</summary>
    public void OnColliderEnteredImpactZone(ContactShape otherCollider)
    {
        if (otherCollider.Get<BombTrigger>()?.Bomb is { } bomb)
        {
            if (bomb.Exists() && !otherBombs.Contains(bomb))
                otherBombs.Add(bomb);
        }
        else if (
            otherCollider.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm
            && swarm.GetGroupId() != terrorGoatParentScript.GroupId
            && !otherSwarms.Contains(swarm)
        )
            otherSwarms.Add(swarm);
    }

    public void OnColliderLeftImpactZone(ContactShape otherCollider)
    {
        if (otherCollider.Get<BombTrigger>()?.Bomb is { } bomb)
            otherBombs.Remove(bomb);
        else if (otherCollider.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm)
            otherSwarms.Remove(swarm);
    }

    /// <summary>Queries its area: the goat has just been placed where its owner saw it, so contacts would be stale.</summary>
    public void StartExplosion()
    {
        if (isExploded)
            return;
        isExploded = true;
        var (armyId, position) = (terrorGoatParentScript.GroupId, terrorGoatParentScript.GetPosition());
        var shapes = AttackContacts.FindTargets(position, Balancing.Instance.HeroTerrorGoatBombRadius);
        shapes.ForEach(OnColliderEnteredImpactZone);
        int score = HitSwarms(armyId);
        foreach (var bomb in otherBombs.ToArray())
            bomb.OrNull()?.TriggerBombByTerrorGoat(armyId);
        shapes.ForEach(OnColliderLeftImpactZone);
        OnTerrorGoatBombExplosionStarted?.Invoke(armyId, position);
        if (score > 0)
            SwarmsController
                .Instance.GetSwarmGroupByID(armyId)
                ?.SendAttackScore(score, LeaderboardController.PointIncreaseSource.TerrorGoatAttack);
        CallLater(nameof(FinishExplosion), BlastSeconds);
    }

    /// <summary>Returns the points that the hits earn.</summary>
    private int HitSwarms(int armyId)
    {
        int score = 0;
        // a copy: each hit runs other code at once
        foreach (var swarm in otherSwarms.ToArray())
        {
            if (swarm.OrNull() is not { Object.IsActive: true, ParentGroup: { } victim } || swarm.IsInvincible())
                continue;
            score += Balancing.Instance.HeroTerrorGoatBombHitSwarmScore;
            victim.SendHitByAttack(swarm.GetSwarmId(), armyId, Damage, SwarmController.HitByType.TerrorGoat);
        }
        return score;
    }

    private void FinishExplosion()
    {
        OnTerrorGoatBombExplosionFinished?.Invoke(terrorGoatParentScript.GroupId);
        terrorGoatParentScript.Deactivate();
    }
}
