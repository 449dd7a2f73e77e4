namespace Marchwyn.Network;

/// <summary>One swarm in the state of its army.</summary>
public sealed class SwarmPackage
{
    public int SwarmID { get; set; }
    public ushort BoidCount { get; set; }
    public bool SwarmAtTarget { get; set; }
    public SwarmController.SubSwarmState SubSwarmState { get; set; }
    public byte ShieldStateByte { get; set; }

    internal void WriteBytes(PackageWriter writer)
    {
        writer.Write(SwarmID);
        writer.Write(BoidCount);
        writer.Write(SwarmAtTarget);
        writer.Write((byte)SubSwarmState);
        writer.Write(ShieldStateByte);
    }

    internal static SwarmPackage ReadBytes(ref PackageReader reader) =>
        new()
        {
            SwarmID = reader.ReadInt(),
            BoidCount = reader.ReadBoidCount(),
            SwarmAtTarget = reader.ReadBool(),
            SubSwarmState = reader.ReadEnum(SwarmController.SubSwarmState.Normal),
            ShieldStateByte = reader.ReadByte(),
        };
}
