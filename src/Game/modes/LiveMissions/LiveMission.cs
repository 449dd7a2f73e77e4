namespace Marchwyn.LiveMission;

/// <summary>
/// A short contest within a match; the type None stands for the pause between two. Every client runs it and keeps its
/// scores, but only the master's finish is sent.
/// </summary>
public partial class LiveMission
{
    /// <summary>The army id that stands for no winner, leader or carrier.</summary>
    public const int Nobody = -1;

    private const int HeaderBytes = 2 * sizeof(int);

    public LiveMissionType LiveMissionType { get; private set; }

    /// <summary>The mission's end on the room's clock.</summary>
    public int EndTimeStamp { get; set; }
    public LiveMissionScore LiveMissionScore { get; private set; } = new();
    public LiveMissionData LiveMissionData { get; private set; } = new();

    /// <summary>Set before <see cref="Destroy"/> when the match goes on, as opposed to being left.</summary>
    internal bool IsFinished { get; set; }

    protected LiveMissionController Controller { get; private set; }

    /// <summary>The score of an army that enters while the mission runs.</summary>
    protected virtual int LateArmyScore => 0;

    protected static int LocalActor => Multiplayer.Client.LocalPlayer.Actor;

    /// <summary>A copy, which may be walked while armies come and go. Empty without an arena.</summary>
    protected static SwarmGroupController[] Armies =>
        SwarmsController.Instance.Exists() ? [.. SwarmsController.Instance.GetAllSwarmGroups()] : [];

    [PublicAPI]
    public LiveMissionScore GetLiveMissionScore() => LiveMissionScore;

    public virtual void InitLiveMission(LiveMissionData missionData, LiveMissionController controller)
    {
        Controller = controller;
        LiveMissionType = missionData.LiveMissionType;
        LiveMissionData = missionData;
        LiveMissionScore = new LiveMissionScore();
    }

    /// <param name="setEndTime">False for a late joiner, who gets the end time from the master.</param>
    public virtual void StartLiveMission(bool setEndTime)
    {
        DebugController.Log($"StartLiveMission: {LiveMissionType}");
        if (setEndTime)
            EndTimeStamp = unchecked(Multiplayer.Client.Time + (LiveMissionData.DurationInSeconds * 1000));
        SwarmsController.OnSwarmGroupActivationChanged += HandleOnSwarmGroupActivationChanged;
        foreach (var army in Armies)
            LiveMissionScore.InitScore(army.GetGroupID(), 0);
    }

    /// <summary>The time is up.</summary>
    public virtual void StopLiveMission() => FinishMission(Nobody);

    /// <summary>The end time, the length of the score table and the table.</summary>
    public virtual byte[] SerializeLiveMission()
    {
        byte[] table = LiveMissionScore.Serialize();
        var header = new PackageWriter(HeaderBytes);
        header.Write(EndTimeStamp);
        header.Write(table.Length);
        return [.. header.ToPayload(), .. table];
    }

    public virtual void DeserializeLiveMission(byte[] data) => ReadCommonState(data);

    public virtual void Destroy() =>
        SwarmsController.OnSwarmGroupActivationChanged -= HandleOnSwarmGroupActivationChanged;

    /// <summary>On the master, the mission is destroyed and replaced before this returns.</summary>
    public virtual void FinishMission(int winnerID)
    {
        // an event that is being raised still reaches the handlers of a destroyed mission
        if (Controller.CurrentLiveMission == this)
            Controller.SendOnMissionFinished(winnerID);
        SwarmsController.OnSwarmGroupActivationChanged -= HandleOnSwarmGroupActivationChanged;
    }

    /// <summary>Finishes the mission if somebody has won.</summary>
    public virtual void Evaluate() { }

    /// <summary>This client has become the master, and decides what its predecessor left open.</summary>
    public virtual void TakeOver() => Evaluate();

    public void HandleOnSwarmGroupActivationChanged(int swarmGroupID, bool isActive)
    {
        if (isActive)
            LiveMissionScore.InitScore(swarmGroupID, LateArmyScore);
        else
            LiveMissionScore.Remove(swarmGroupID);
        Evaluate();
    }

    protected static SwarmGroupController? FindArmy(int id) =>
        SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(id);

    /// <summary>The ids of these players' armies.</summary>
    protected static int[] GetHumanArmyIds(IReadOnlyList<RoomPlayer> players) =>
        [.. players.Select(static player => player.Actor).Where(static id => FindArmy(id) is not null)];

    /// <summary>Reads the part of a state record that all missions have, and returns the rest.</summary>
    protected ReadOnlySpan<byte> ReadCommonState(byte[] data)
    {
        var reader = new PackageReader(data);
        var (endTimeStamp, length) = (reader.ReadInt(), reader.ReadInt());
        if (!reader.IsComplete || length < 0 || length > reader.Remaining)
        {
            DebugController.LogWarning("A damaged state of a live mission is ignored");
            return [];
        }
        EndTimeStamp = endTimeStamp;
        LiveMissionScore.Deserialize(data.AsSpan(HeaderBytes, length));
        // a new master sends the table before it hears that its predecessor's army is gone
        foreach (int id in LiveMissionScore.GetIds())
        {
            if (FindArmy(id) is null)
                LiveMissionScore.Remove(id);
        }
        return data.AsSpan(HeaderBytes + length);
    }
}
