/*
 * Holds the values of one swarm and converts them to and from bytes. The basic state and the
 * protection are separate records, each with its own write and read method, and both sides of a
 * pair must keep the same field order and widths.
 */
namespace Marchwyn.Network;

/// <summary>One swarm in the state of its army.</summary>
public sealed class SwarmPackage
{
    /// <summary>
    /// Two bytes for the time and one for the flag, as WriteProtection writes them; change them
    /// together.
    /// </summary>
    internal const int ProtectionBytes = 3;

    private const float TicksPerSecond = 100;

    public int SwarmID { get; set; }
    public ushort BoidCount { get; set; }
    public bool SwarmAtTarget { get; set; }
    public SwarmController.SubSwarmState SubSwarmState { get; set; }
    public byte ShieldStateByte { get; set; }

    /// <summary>How long the invincibility or the power star still lasts; 0: not known.</summary>
    public float ProtectionSeconds { get; set; }
    public bool IsProtectiveShield { get; set; }

    internal void WriteBytes(PackageWriter writer)
    {
        writer.Write(SwarmID);
        writer.Write(BoidCount);
        writer.Write(SwarmAtTarget);
        writer.Write((byte)SubSwarmState);
        writer.Write(ShieldStateByte);
    }

    /// <summary>
    /// Initializers run from top to bottom, so their order is the byte order: 4 + 2 + 1 + 1 + 1 = 9
    /// bytes.
    /// </summary>
    internal static SwarmPackage ReadBytes(ref PackageReader reader) =>
        new()
        {
            SwarmID = reader.ReadInt(),
            BoidCount = reader.ReadBoidCount(),
            SwarmAtTarget = reader.ReadBool(),
            SubSwarmState = reader.ReadEnum(SwarmController.SubSwarmState.Normal),
            ShieldStateByte = reader.ReadByte(),
        };

    internal void WriteProtection(PackageWriter writer)
    {
        // Rounding up keeps a short remainder from turning into 0, which means not known: 0.001 s
        // becomes 1 tick and is read as 0.01 s. The clamp caps the time at 65535 ticks, or 655.35
        // s.
        writer.Write((ushort)Math.Clamp(MathF.Ceiling(ProtectionSeconds * TicksPerSecond), 0, ushort.MaxValue));
        writer.Write(IsProtectiveShield);
    }

    internal void ReadProtection(ref PackageReader reader)
    {
        ProtectionSeconds = reader.ReadUShort() / TicksPerSecond;
        IsProtectiveShield = reader.ReadBool();
    }
}
