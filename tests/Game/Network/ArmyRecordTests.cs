namespace Marchwyn.Tests.Game.Network;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class ArmyRecordTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void An_army_is_created_with_the_values_that_were_sent()
    {
        var sent = new UnitValues
        {
            OwnerID = 5,
            SwarmID = 0,
            BoidCount = 300,
            SwarmState = SwarmController.SwarmState.Spawn,
            SpawnPosition = new(1.5f, -20),
            SwarmDirection = new(0, 1),
            PlayerType = 2,
            HeroID = 104,
            IsActive = true,
            AiDifficulty = AiStrength.Hard,
            AiHeroUpgradeLevel = 7,
            AiArmyUpgradeLevel = 8,
            SoldierUpgrade = 9,
            ShieldStatesByte = 101,
            HeroSkillId = 2000,
            SkillIds = [1010],
        };
        byte[] payload = sent.WriteBytes();

        var received = UnitValues.ReadBytes(payload)!; // as it was written

        string record =
            "05000000 00000000 2C01 04 0000C03F 0000A0C1 00000000 0000803F"
            + " 02 6800 01 03 07 08 09 65 D007 F2030000 0000000000";
        Assert.Equal(record.Replace(" ", ""), Convert.ToHexString(payload));
        Assert.Equal([1010, 0], received.SkillIds); // a missing card reads as none
        received.SkillIds = sent.SkillIds;
        Assert.Equal(JsonFields.Write(sent).ToText(), JsonFields.Write(received).ToText());
    }

    [Fact]
    public void An_armys_state_travels_byte_for_byte()
    {
        var sent = new GroupPackage
        {
            Timestamp = 12.5,
            RequestType = NetworkSwarmGroup.RequestType.Fight,
            TargetPoint = new(3, -0.5f),
            SkillId1 = 1020,
            SkillId2 = 1010,
            SwarmPackages =
            [
                new()
                {
                    SwarmID = 10007,
                    BoidCount = 45,
                    SwarmAtTarget = true,
                    SubSwarmState = SwarmController.SubSwarmState.Normal,
                    ShieldStateByte = 110,
                },
                new()
                {
                    SwarmID = 10008,
                    BoidCount = 1,
                    SubSwarmState = SwarmController.SubSwarmState.GoldenGoat,
                },
            ],
        };

        byte[] payload = sent.WriteBytes();

        string record =
            "0000000000002940 07 00004040 000000BF FC030000 F2030000 02 17270000 2D00 01 01 6E 18270000 0100 00 03 00";
        Assert.Equal(record.Replace(" ", "").PadRight(2 * 256, '0'), Convert.ToHexString(payload));
        // as it was written
        Assert.Equal(JsonFields.Write(sent).ToText(), JsonFields.Write(GroupPackage.ReadBytes(payload)!).ToText());
    }

    [Fact]
    public void Nonsense_from_others_is_set_right_or_dropped()
    {
        var sent = new GroupPackage { TargetPoint = new Vector2(3, float.NaN) };
        sent.SwarmPackages.Add(
            new SwarmPackage { BoidCount = 60000, SubSwarmState = (SwarmController.SubSwarmState)200 }
        );
        byte[] payload = sent.WriteBytes();

        var received = GroupPackage.ReadBytes(payload)!; // long enough

        Assert.Equal(new Vector2(3, 0), received.TargetPoint);
        Assert.Equal(
            (400, SwarmController.SubSwarmState.Normal),
            (received.SwarmPackages[0].BoidCount, received.SwarmPackages[0].SubSwarmState)
        );
        Assert.Null(GroupPackage.ReadBytes(payload[..30]));
        Assert.Null(UnitValues.ReadBytes([1, 2, 3]));
    }
}
