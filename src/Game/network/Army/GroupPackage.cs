namespace Marchwyn.Network;

/// <summary>The state of an army as the master client knows it.</summary>
public sealed class GroupPackage
{
    private const int HeaderBytes = 25;
    private const int SwarmBytes = 9;

    /// <summary>Room time in seconds.</summary>
    public double Timestamp { get; set; }
    public NetworkSwarmGroup.RequestType RequestType { get; set; }
    public Vector2 TargetPoint { get; set; }

    // the skill cards in use; 0: none
    public int SkillId1 { get; set; }
    public int SkillId2 { get; set; }
    public List<SwarmPackage> SwarmPackages { get; set; } = [];

    public byte[] WriteBytes()
    {
        var writer = new PackageWriter(HeaderBytes + SwarmBytes * SwarmPackages.Count);
        writer.Write(Timestamp);
        writer.Write((byte)RequestType);
        writer.Write(TargetPoint);
        writer.Write(SkillId1);
        writer.Write(SkillId2);
        writer.Write((byte)SwarmPackages.Count);
        foreach (var swarm in SwarmPackages)
            swarm.WriteBytes(writer);
        // the timers follow the record, in the payload's padding: the record keeps its layout and the payload its size
        foreach (var swarm in SwarmPackages)
            swarm.WriteProtection(writer);
        return writer.ToPayload();
    }

    /// <summary>Null when the payload is too short.</summary>
    public static GroupPackage? ReadBytes(byte[] payload)
    {
        var reader = new PackageReader(payload);
        var package = new GroupPackage
        {
            Timestamp = reader.ReadDouble(),
            RequestType = reader.ReadEnum(NetworkSwarmGroup.RequestType.Update),
            TargetPoint = reader.ReadPoint(),
            SkillId1 = reader.ReadInt(),
            SkillId2 = reader.ReadInt(),
        };
        int count = reader.ReadByte();
        for (int i = 0; i < count && reader.IsComplete; i++)
            package.SwarmPackages.Add(SwarmPackage.ReadBytes(ref reader));
        if (!reader.IsComplete)
            return null;
        for (int i = 0; i < count && reader.Remaining >= SwarmPackage.ProtectionBytes; i++)
            package.SwarmPackages[i].ReadProtection(ref reader);
        return package;
    }
}
