/*
 * Runs a routine that drops one cloud per interval at the point behind the swarms. UseSkill checks
 * readiness and starts the trail; the cooldown begins with the trail, not after its last cloud.
 * Each cloud then lives on its own as a PoisonCloudZone.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>Drops a trail of poison clouds behind the army. Only its owner runs it; the clouds are networked.</summary>
public sealed class ActiveHeroSkillPoisonCloud : ActiveSkill
{
    private const int StarsForMoreClouds = 3;

    private Routine? spawnPoisonCloudTask;

    public delegate void OnHeroVoodooPoisonCloudDroppedHandler(int groupId);

    /// <summary>Raised on the owner's client for each cloud.</summary>
    public static event OnHeroVoodooPoisonCloudDroppedHandler? OnHeroVoodooPoisonCloudDropped;

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        StartPreparePoisonCloud();
        return true;
    }

    public void StartPreparePoisonCloud()
    {
        // A second trail cannot start while one is running. The routine also waits after its last
        // cloud, so four clouds at intervals of 0.5 seconds keep it busy for about 2 seconds.
        if (spawnPoisonCloudTask is { IsDone: false })
            return;
        int amount = GetAmount(ActiveSkillData.Stars == StarsForMoreClouds);
        spawnPoisonCloudTask = StartRoutine(
            SpawnPoisonClouds(amount, Balancing.Instance.HeroPoisonCloudSpawnFrequency)
        );
        StartCoolDown();
        SwarmGroupController.ReportHeroSkillUsed();
    }

    internal static int GetAmount(bool hasMoreClouds)
    {
        int amount = Balancing.Instance.HeroPoisonCloudSpawnAmount;
        // The cast drops the fraction: 5 clouds with a multiplier of 1.5 make 7, not 8.
        return hasMoreClouds ? (int)(amount * Balancing.Instance.HeroPoisonCloudSpawnAmountMultiplier) : amount;
    }

    private IEnumerator<Wait> SpawnPoisonClouds(int amount, float interval)
    {
        // a bot may pass to another master meanwhile
        for (int i = 0; i < amount && SwarmGroupController.IsAlive() && IsMine(); i++)
        {
            StartDropPoisionCloud(SwarmGroupController.GetBombDropPointBehindSwarms());
            yield return Wait.Seconds(interval);
        }
    }

    private void StartDropPoisionCloud(Vector3 targetPos)
    {
        int armyId = SwarmGroupController.GetGroupID();
        // Optional is the cloud's radius here. Duration counts from the spawn and includes the
        // time till active, so 6 seconds with 1 second of gathering leave 5 seconds of damage.
        UnitCreator.Instance.CreatePoisonCloudZone(
            targetPos,
            ActiveSkillData.Damage,
            ActiveSkillData.Duration,
            ActiveSkillData.Optional,
            Balancing.Instance.HeroPoisonCloudTimeTillActive,
            armyId
        );
        OnHeroVoodooPoisonCloudDropped?.Invoke(armyId);
    }
}
