namespace Marchwyn.LiveMission;

using System.Buffers.Binary;

/// <summary>
/// The scores of one mission by army id. The table's order breaks ties: ids keep their place, and a new id takes the
/// place that was freed last.
/// </summary>
public sealed class LiveMissionScore
{
    private const int EntryBytes = 2 * sizeof(int);

    public delegate void OnLiveMissionScoreChangedHandler(IReadOnlyDictionary<int, int> score);

    public static event OnLiveMissionScoreChangedHandler? OnLiveMissionScoreChanged;

    private readonly Dictionary<int, int> currentScore = [];
    private readonly List<int?> places = [];
    private readonly Stack<int> freePlaces = [];

    public IReadOnlyDictionary<int, int> GetCurrentScore() => currentScore;

    /// <summary>A copy of the army ids, in the table's order.</summary>
    public int[] GetIds() => [.. places.OfType<int>()];

    public void AddScore(int playerID, int score)
    {
        Set(playerID, currentScore.GetValueOrDefault(playerID) + score);
        DebugController.Log($"AddScore: {playerID} {currentScore[playerID]}");
        OnLiveMissionScoreChanged?.Invoke(currentScore);
    }

    public void InitScore(int playerID, int score)
    {
        Set(playerID, score);
        DebugController.Log($"InitScore: {playerID} {score}");
        OnLiveMissionScoreChanged?.Invoke(currentScore);
    }

    public void Remove(int swarmGroupID)
    {
        if (!currentScore.Remove(swarmGroupID))
            return;
        int place = places.IndexOf(swarmGroupID);
        places[place] = null;
        freePlaces.Push(place);
    }

    /// <summary>The first army with the highest score above 0, or <see cref="LiveMission.Nobody"/>.</summary>
    public int GetLeader()
    {
        var (leader, best) = (LiveMission.Nobody, 0);
        foreach (int? place in places)
        {
            if (place is { } id && currentScore[id] > best)
                (leader, best) = (id, currentScore[id]);
        }
        return leader;
    }

    /// <summary>The number of entries, then each id and its score.</summary>
    public byte[] Serialize()
    {
        var writer = new PackageWriter(sizeof(int) + (currentScore.Count * EntryBytes));
        writer.Write(currentScore.Count);
        foreach (int id in GetIds())
        {
            writer.Write(id);
            writer.Write(currentScore[id]);
        }
        return writer.ToPayload();
    }

    /// <summary>Replaces the table; a damaged block leaves it as it is.</summary>
    public void Deserialize(ReadOnlySpan<byte> bytes)
    {
        if (
            !BinaryPrimitives.TryReadUInt32LittleEndian(bytes, out uint count)
            || count > (bytes.Length - sizeof(int)) / EntryBytes
        )
        {
            DebugController.LogWarning("A damaged score table of a live mission is ignored");
            return;
        }
        currentScore.Clear();
        places.Clear();
        freePlaces.Clear();
        var reader = new PackageReader(bytes[sizeof(int)..]);
        for (int i = 0; i < count; i++)
            Set(reader.ReadInt(), reader.ReadInt());
        OnLiveMissionScoreChanged?.Invoke(currentScore);
    }

    /// <summary>Sets a score without raising the event.</summary>
    internal void Set(int id, int score)
    {
        if (!currentScore.ContainsKey(id))
        {
            if (freePlaces.TryPop(out int place))
                places[place] = id;
            else
                places.Add(id);
        }
        currentScore[id] = score;
    }
}
