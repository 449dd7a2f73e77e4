namespace Marchwyn.SwarmLogic;

/// <summary>What travels: how a swarm begins, where it is twice a second, and its part of the army's state.</summary>
public sealed partial class SwarmController
{
    private const int StreamedValues = 3;

    private Vector3 correctPlayerPos;
    private bool sync;

    public void OnNetworkInstantiate(MessageInfo info)
    {
        if (view.CreationData is not [byte[] payload, ..] || UnitValues.ReadBytes(payload) is not { } unitValues)
        {
            DebugController.LogError($"{this} was created without its values");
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
        else if (stream.Left >= StreamedValues)
            Read(stream);
        else
            DebugController.LogWarning($"Swarmcontroller has used stream {swarmID}");
    }

    /// <summary>The place that the owner told last.</summary>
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
            ShieldStateByte = ActiveSkillShield.ShieldStatesToByte(ShieldStates),
            ProtectionSeconds = protection.SecondsLeft,
            IsProtectiveShield = protection.IsProtectiveShield,
        };

    private void Read(NetworkStream stream)
    {
        var place = Finite(stream.ReadVector2());
        var heading = Finite(stream.ReadVector2());
        int state = stream.ReadByte();
        correctPlayerPos = Helpers.Vector2ToVector3(place);
        SwarmDirection = Helpers.Vector2ToVector3(heading);
        if (Enum.IsDefined((SwarmState)state))
            currentSwarmState = (SwarmState)state;
        if (!sync)
            return;
        CorrectPosition(correctPlayerPos);
        SetRotation();
    }

    private static Vector2 Finite(Vector2 value) => float.IsFinite(value.X + value.Y) ? value : Vector2.Zero;
}
