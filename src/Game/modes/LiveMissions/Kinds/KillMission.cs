/*
 * Listens to the static kill event between Subscribe and Unsubscribe, and gives the killer one
 * point for each kill that the subclass accepts in Counts. Each client does this for itself, so
 * Counts must give the same answer everywhere.
 */
namespace Marchwyn.LiveMission;

/// <summary>A race for kills. Every client hears of every kill, so no scores are sent.</summary>
public abstract class KillMission : TargetMission
{
    public override IEnumerable<Component> GetTargets() => Armies.Where(static army => !army.IsMine());

    protected abstract bool Counts(int victimId, int killerId, SwarmController.HitByType hitByType);

    protected override void Subscribe() => SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;

    protected override void Unsubscribe() => SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        if (Counts(victimId, killerId, hitByType))
            Score(killerId, 1);
    }
}
