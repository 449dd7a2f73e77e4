namespace Marchwyn.SwarmLogic;

/// <summary>The swarm's creation data, its position stream, and its entry in the army's package.</summary>
public sealed partial class SwarmController
{
    private const int StreamValueCount = 3;

    private Vector3 correctPlayerPos;
    private bool sync;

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
            ReadStream(stream);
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

    private void ReadStream(NetworkStream stream)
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
        CorrectPosition(correctPlayerPos);
        SetRotation();
    }
}
