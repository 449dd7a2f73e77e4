namespace Marchwyn.SwarmLogic;

/// <summary>The swarm's creation data, its position stream, and its entry in the army's package.</summary>
public sealed partial class SwarmController
{
    private const int StreamValueCount = 3;

    // every client moves the swarm by its owner's orders, so his stream corrects only what delays have caused; an army walks
    // 12 a second
    private const float CorrectionPerSecond = 20;
    private const float MaxCorrection = 60;

    // some streams that arrive after a split, a teleport or a respawn are older, and would take the swarm back
    private const float PlacedCorrection = 20;
    private const float OldStreamSeconds = 2;

    private Vector3 correctPlayerPos;
    private bool sync;
    private float placedAt;
    private int correctedAt;
    private float possibleCorrection;

    public void OnNetworkInstantiate(MessageInfo info)
    {
        if (UnitValues.FromCreationData(view.CreationData) is not { } unitValues)
        {
            DebugController.LogError($"{this} has no valid creation data");
            return;
        }
        NetworkController.Instance.RegisterViewId(view.ViewId);
        swarmID = view.ViewId;
        groupID = unitValues.OwnerID;
        Object.Name = $"Swarm {groupID}_{swarmID}";
        SwarmAtTarget = true;
        if (unitValues.IsActive)
            ShowSwarmUI(true);
        unitValues.SwarmID = swarmID;
        OnSwarmCreated?.Invoke(this, unitValues);
    }

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
        if (stream.IsWriting)
        {
            stream.Write(Helpers.Vector3ToVector2(movement.Position));
            stream.Write(Helpers.Vector3ToVector2(SwarmDirection));
            stream.Write((byte)currentSwarmState);
        }
        else if (stream.Remaining >= StreamValueCount)
            ReadStream(stream, info.SentAt);
        else
            DebugController.LogWarning($"Swarmcontroller has used stream {swarmID}");
    }

    /// <summary>The position last read from the owner's stream.</summary>
    [PublicAPI]
    public Vector3 GetCorrectedSwarmPosition() => correctPlayerPos;

    public void EnableSync(bool isActive)
    {
        correctPlayerPos = movement.Position;
        sync = isActive;
        StartCorrection();
    }

    public SwarmPackage GetSwarmDataPackage() =>
        new()
        {
            SwarmID = swarmID,
            BoidCount = (ushort)Math.Clamp(boidCount, 0, ushort.MaxValue),
            SwarmAtTarget = SwarmAtTarget,
            SubSwarmState = CurrentSubSwarmState,
            ShieldStateByte = ShieldStatesByte,
            ProtectionSeconds = protection.SecondsLeft,
            IsProtectiveShield = protection.IsProtectiveShield,
        };

    private void ReadStream(NetworkStream stream, int sentAt)
    {
        var position = stream.ReadVector2();
        var heading = stream.ReadVector2();
        int state = stream.ReadByte();
        correctPlayerPos = Helpers.Vector2ToVector3(position);
        // bots would take a longer one for speed, and shoot far ahead of the swarm
        SwarmDirection = Helpers.Vector2ToVector3(heading).NormalizedOrZero();
        if (Enum.IsDefined((SwarmState)state))
            currentSwarmState = (SwarmState)state;
        if (!sync)
            return;
        CorrectPosition(LimitCorrection(correctPlayerPos, sentAt));
        SetRotation();
    }

    /// <summary>All clients have just put the swarm in the same place.</summary>
    private void StartCorrection() =>
        (placedAt, correctedAt, possibleCorrection) = (Time.Now, Multiplayer.Client.Time, PlacedCorrection);

    /// <summary>The army of a hostile player would jump from one victim to the next.</summary>
    private Vector3 LimitCorrection(Vector3 position, int sentAt)
    {
        // a joiner has no better position
        if (SwarmGroupController.IsClientNew)
        {
            StartCorrection();
            return position;
        }
        // by the sender's clock: after this game has hung, the streams of seconds come at once
        float passed = Math.Max(0, unchecked(sentAt - correctedAt)) / 1000f;
        var offset = position - movement.Position;
        float distance = offset.Length();
        // who was not heard of for long may be far away
        float possible = possibleCorrection + passed * CorrectionPerSecond;
        if (distance > possible && Time.Now < placedAt + OldStreamSeconds)
            return movement.Position;
        correctedAt = sentAt;
        possibleCorrection = Math.Clamp(possible - distance, 0, MaxCorrection);
        return distance <= possible ? position : movement.Position + offset * (possible / distance);
    }
}
