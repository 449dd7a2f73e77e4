namespace Marchwyn.Battlefield;

public sealed partial class UnitCreator
{
    private const float DistanceStep = 10;
    private const int BotSlotOffset = 8;

    private static readonly Vector3 TutorialSpawnPosition = new(-40, 0, -10);

    /// <summary>The preferred minimum distance of a new army from all others.</summary>
    public float MinDistanceToSpawn { get; set; } = 100;

    /// <summary>
    /// The spawn position of a new or respawning army, far from all others. Players and bots use different points.
    /// </summary>
    public Vector3 EvaluateSpawnPosition(int slot, bool isBot)
    {
        var spawnPoints = Scenes.FindAllByTag(SpawnPointTag);
        if (spawnPoints.Count == 0)
            return TutorialController.Instance.CurrentTutorialStep == TutorialSteps.AfterIntro
                ? TutorialSpawnPosition
                : Vector3.Zero;

        DebugController.Log($"EvaluateSpawnPosition, Used Slot: {slot} isBot: {isBot}");
        spawnPoints.Sort(SortByName);
        Rotate(spawnPoints, (slot % spawnPoints.Count) + (isBot ? BotSlotOffset : 0));

        var armies = SwarmsController.Instance.GetAllSwarmGroups().FindAll(static army => army.Exists());
        if (armies.Count == 0)
            return spawnPoints[RandomNumbers.Shared.Range(0, spawnPoints.Count)].Position;
        return FindIsolatedPoint(spawnPoints, isBot ? 0 : 1, 2, armies);
    }

    /// <summary>
    /// The spawn position of a player who respawns at the same moment as others. Nobody sees yet where they will stand,
    /// so each of the players has spawn points of his own.
    /// </summary>
    /// <param name="index">The player's place among them, from 0.</param>
    public Vector3 EvaluateCommonSpawnPosition(int index, int playerCount)
    {
        var spawnPoints = Scenes.FindAllByTag(SpawnPointTag);
        if (spawnPoints.Count == 0)
            return Vector3.Zero;
        spawnPoints.Sort(SortByName);
        return FindIsolatedPoint(
            spawnPoints,
            2 * index + 1,
            2 * playerCount,
            SwarmsController.Instance.GetAllSwarmGroups().FindAll(static army => army.Exists())
        );
    }

    /// <summary>The position of a scripted opponent, relative to the player.</summary>
    public Vector3 GetTutorialSpawnPosition(float spawnOffset, bool isOttvarSwarm)
    {
        var center = SwarmsController.Instance.GetPlayerSwarmCenterPosition();
        return new Vector3(
            center.X + (center.X < 0 ? spawnOffset : -spawnOffset),
            0,
            center.Z + (center.Z < 0 ? spawnOffset : -spawnOffset) / 5
        );
    }

    public static int SortByName(SceneObject a, SceneObject b) => string.CompareOrdinal(a.Name, b.Name);

    private Vector3 FindIsolatedPoint(
        List<SceneObject> spawnPoints,
        int start,
        int step,
        List<SwarmGroupController> armies
    )
    {
        for (float distance = MinDistanceToSpawn; distance > 0; distance -= DistanceStep)
        for (int i = start; i < spawnPoints.Count; i += step)
            if (armies.TrueForAll(army => Vector3.Distance(spawnPoints[i].Position, GetLastPosition(army)) >= distance))
                return spawnPoints[i].Position;
        // an arena with a single point, or one with an army on each
        return spawnPoints[Math.Min(start, spawnPoints.Count - 1)].Position;
    }

    /// <summary>For a dead army, the position of its last swarm.</summary>
    private static Vector3 GetLastPosition(SwarmGroupController army) =>
        army.GetSwarmCount() == 0 && army.GetSwarmPool() is [.., var last]
            ? last.GetSwarmPosition()
            : army.GetGroupCenter();

    private static void Rotate(List<SceneObject> points, int steps)
    {
        for (int i = 0; i < steps; i++)
        {
            var first = points[0];
            points.RemoveAt(0);
            points.Add(first);
        }
    }
}
