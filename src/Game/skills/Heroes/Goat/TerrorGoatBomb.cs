/*
 * Deals the damage of a blast at once and ends the goat's run 2 seconds later. StartExplosion
 * finds the targets, sends the hits and the score, and schedules FinishExplosion, which has the
 * goat deactivate itself. Init must come first, because it supplies the goat whose army and
 * position are used; Reset makes the bomb ready for each run.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The explosion of a terror goat: it hits the enemy swarms and the bombs within its radius.</summary>
public sealed class TerrorGoatBomb : Component
{
    private const float BlastSeconds = 2;

    private TerrorGoat terrorGoatParentScript;
    /// <summary>
    /// Keeps a run to one blast: it is set by StartExplosion and cleared only by Reset.
    /// </summary>
    private bool isExploded;

    public delegate void OnTerrorGoatBombExplosionStartedHandler(int ownerId, Vector3 explosionPosition);

    public static event OnTerrorGoatBombExplosionStartedHandler? OnTerrorGoatBombExplosionStarted;

    public delegate void OnTerrorGoatBombExplosionFinishedHandler(int ownerId);

    [PublicAPI]
    public static event OnTerrorGoatBombExplosionFinishedHandler? OnTerrorGoatBombExplosionFinished;

    /// <summary>The soldiers that each swarm loses.</summary>
    public int Damage { private get; set; }

    public void Init(TerrorGoat terrorGoatParent)
    {
        terrorGoatParentScript = terrorGoatParent;
        // Holds until the goat's Activate sets the skill's own damage.
        Damage = Balancing.Instance.HeroTerrorGoatBombBoidDamage;
        Reset();
    }

    public void Reset()
    {
        isExploded = false;
        // A finish still pending from an earlier blast would take a newly started goat off the
        // battlefield.
        CancelCalls(nameof(FinishExplosion));
    }

    /// <summary>Queries its area: the goat has just been placed where its owner saw it, so contacts would be stale.</summary>
    public void StartExplosion()
    {
        if (isExploded)
            return;
        isExploded = true;
        var (armyId, position) = (terrorGoatParentScript.GroupId, terrorGoatParentScript.GetPosition());
        int score = 0;
        foreach (var shape in AttackContacts.FindTargets(position, Balancing.Instance.HeroTerrorGoatBombRadius))
        {
            // Bombs are set off but earn no score.
            if (shape.Get<BombTrigger>() is { } trigger)
                trigger.TriggerBombByTerrorGoat(armyId);
            else if (shape.GetVulnerableEnemy(armyId) is { Object.IsActive: true, ParentGroup: { } victim } swarm)
            {
                // The score counts swarms hit, not soldiers lost: at 10 a hit, three swarms give
                // 30, sent as one sum.
                score += Balancing.Instance.HeroTerrorGoatBombHitSwarmScore;
                victim.SendHitByAttack(swarm.GetSwarmId(), armyId, Damage, SwarmController.HitByType.TerrorGoat);
            }
        }
        OnTerrorGoatBombExplosionStarted?.Invoke(armyId, position);
        if (score > 0)
            SwarmsController
                .Instance.GetSwarmGroupByID(armyId)
                ?.SendAttackScore(score, LeaderboardController.PointIncreaseSource.TerrorGoatAttack);
        CallLater(nameof(FinishExplosion), BlastSeconds);
    }

    private void FinishExplosion()
    {
        OnTerrorGoatBombExplosionFinished?.Invoke(terrorGoatParentScript.GroupId);
        terrorGoatParentScript.Deactivate();
    }
}
