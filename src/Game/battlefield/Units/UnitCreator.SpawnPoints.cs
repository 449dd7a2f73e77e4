namespace Marchwyn.Battlefield;

public sealed partial class UnitCreator
{
    private const float DistanceStep = 10;
    private const int BotsBeginLater = 8;

    private static readonly Vector3 TutorialPlace = new(-40, 0, -10);

    /// <summary>How far a new army keeps from all others, where there is room.</summary>
    public float MinDistanceToSpawn { get; set; } = 100;

    /// <summary>Where a new or returning army begins: people and bots use different points, far from everybody.</summary>
    public Vector3 EvaluateSpawnPosition(int slot, bool isBot)
    {
        var spawnPoints = Scenes.FindAllByTag("SpawnPoint");
        if (spawnPoints.Count == 0)
            return TutorialController.Instance.CurrentTutorialStep == 1 ? TutorialPlace : Vector3.Zero;

        DebugController.Log($"EvaluateSpawnPosition, Used Slot: {slot} isBot: {isBot}");
        spawnPoints.Sort(SortByName);
        Rotate(spawnPoints, (slot % spawnPoints.Count) + (isBot ? BotsBeginLater : 0));

        var armies = SwarmsController.Instance.GetAllSwarmGroups().FindAll(static army => army.Exists());
        if (armies.Count == 0)
            return spawnPoints[RandomNumbers.Shared.Range(0, spawnPoints.Count)].Position;
        return FindLonelyPoint(spawnPoints, isBot ? 0 : 1, armies);
    }

    /// <summary>Where a scripted opponent waits, seen from the player.</summary>
    public Vector3 GetTutorialSpawnPosition(float spawnOffset, bool isOttvarSwarm)
    {
        var middle = SwarmsController.Instance.GetPlayerSwarmCenterPosition();
        return new Vector3(
            middle.X + (middle.X < 0 ? spawnOffset : -spawnOffset),
            0,
            middle.Z + (middle.Z < 0 ? spawnOffset : -spawnOffset) / 5
        );
    }

    public static int SortByName(SceneObject a, SceneObject b) => string.CompareOrdinal(a.Name, b.Name);

    private Vector3 FindLonelyPoint(List<SceneObject> spawnPoints, int start, List<SwarmGroupController> armies)
    {
        for (float distance = MinDistanceToSpawn; distance > 0; distance -= DistanceStep)
        for (int i = start; i < spawnPoints.Count; i += 2)
            if (armies.TrueForAll(army => Vector3.Distance(spawnPoints[i].Position, PlaceOf(army)) >= distance))
                return spawnPoints[i].Position;
        // an arena with a single point, or one with an army on each
        return spawnPoints[Math.Min(start, spawnPoints.Count - 1)].Position;
    }

    /// <summary>An army without a swarm on the island is where its last one fell.</summary>
    private static Vector3 PlaceOf(SwarmGroupController army) =>
        army.GetSwarmCount() == 0 && army.GetSwarmPool() is [.., var last]
            ? last.GetSwarmPosition()
            : army.GetGroupCenter();

    private static void Rotate(List<SceneObject> points, int places)
    {
        for (int i = 0; i < places; i++)
        {
            var first = points[0];
            points.RemoveAt(0);
            points.Add(first);
        }
    }
}
