namespace Marchwyn.Network;

/// <summary>The creation data of an army or a swarm.</summary>
public sealed class UnitValues
{
    // the values of PlayerType
    public const byte HumanType = 1;
    public const byte BotType = 2;

    private const int MinPayloadBytes = 47;

    /// <summary>The army's id: its player's actor number, or an allocated network id for a bot.</summary>
    public int OwnerID { get; set; }
    public int SwarmID { get; set; }
    public ushort BoidCount { get; set; }
    public SwarmController.SwarmState SwarmState { get; set; }
    public Vector2 SpawnPosition { get; set; }
    public Vector2 SwarmDirection { get; set; }

    /// <summary>1: a player's army, 2: a bot's.</summary>
    public byte PlayerType { get; set; }
    public ushort HeroID { get; set; }

    /// <summary>False for the swarms that wait in the army's pool.</summary>
    public bool IsActive { get; set; }
    public AiStrength AiDifficulty { get; set; }
    public byte AiHeroUpgradeLevel { get; set; }
    public byte AiArmyUpgradeLevel { get; set; }
    public byte SoldierUpgrade { get; set; }
    public byte ShieldStatesByte { get; set; }
    public ushort HeroSkillId { get; set; }
    public List<int> SkillIds { get; set; } = [];

    public byte[] WriteBytes()
    {
        var writer = new PackageWriter(MinPayloadBytes);
        writer.Write(OwnerID);
        writer.Write(SwarmID);
        writer.Write(BoidCount);
        writer.Write((byte)SwarmState);
        writer.Write(SpawnPosition);
        writer.Write(SwarmDirection);
        writer.Write(PlayerType);
        writer.Write(HeroID);
        writer.Write(IsActive);
        writer.Write((byte)AiDifficulty);
        writer.Write(AiHeroUpgradeLevel);
        writer.Write(AiArmyUpgradeLevel);
        writer.Write(SoldierUpgrade);
        writer.Write(ShieldStatesByte);
        writer.Write(HeroSkillId);
        foreach (int skillId in SkillIds)
            writer.Write(skillId);
        return writer.ToPayload();
    }

    /// <summary>Null when the payload is too short.</summary>
    public static UnitValues? ReadBytes(byte[] payload)
    {
        var reader = new PackageReader(payload);
        var values = new UnitValues
        {
            OwnerID = reader.ReadInt(),
            SwarmID = reader.ReadInt(),
            BoidCount = reader.ReadBoidCount(),
            SwarmState = reader.ReadEnum(SwarmController.SwarmState.Normal),
            SpawnPosition = reader.ReadPoint(),
            SwarmDirection = reader.ReadPoint(),
            PlayerType = reader.ReadByte(),
            HeroID = reader.ReadUShort(),
            IsActive = reader.ReadBool(),
            AiDifficulty = reader.ReadEnum(AiStrength.None),
            AiHeroUpgradeLevel = reader.ReadByte(),
            AiArmyUpgradeLevel = reader.ReadByte(),
            SoldierUpgrade = reader.ReadByte(),
            ShieldStatesByte = reader.ReadByte(),
            HeroSkillId = reader.ReadUShort(),
        };
        for (int i = 0; i < Balancing.Instance.MaxActiveSkills; i++)
            values.SkillIds.Add(reader.ReadInt());
        return reader.IsComplete ? values : null;
    }

    /// <summary>The record of a networked army or swarm; null when its creation data holds none.</summary>
    public static UnitValues? FromCreationData(IReadOnlyList<object?> data) =>
        data is [byte[] payload, ..] ? ReadBytes(payload) : null;

    public override string ToString() =>
        $"swarmID: {SwarmID} Position: {SpawnPosition} Direction: {SwarmDirection} SwarmState: {SwarmState}"
        + $" Boids: {BoidCount} HeroID: {HeroID} IsActive: {IsActive}";
}
