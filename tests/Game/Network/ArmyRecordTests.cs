namespace Marchwyn.Tests.Game.Network;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Engine;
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
            OwnerID = 5, BoidCount = 300, SwarmState = SwarmController.SwarmState.Spawn, SpawnPosition = new(1.5f, -20), PlayerType = 2,
            HeroID = 104, IsActive = true, AiDifficulty = AiStrength.Hard, ShieldStatesByte = 101, HeroSkillId = 2000, SkillIds = [1010],
        };
        byte[] payload = sent.WriteBytes();

        var received = UnitValues.ReadBytes(payload)!;

        Assert.Equal(47, payload.Length);
        Assert.Equal([5, 0, 0, 0, 0, 0, 0, 0, 0x2c, 1, 4, 0, 0, 0xc0, 0x3f], payload[..15]);
        Assert.Equal([1010, 0], received.SkillIds); // a missing card reads as none
        received.SkillIds = sent.SkillIds;
        Assert.Equal(JsonFields.Write(sent).ToText(), JsonFields.Write(received).ToText());
    }

    [Fact]
    public void A_state_survives_the_way_and_nonsense_does_not()
    {
        var sent = new GroupPackage { Timestamp = 12.5, TargetPoint = new Vector2(3, float.NaN), SkillId1 = 1020 };
        for (int id = 2000; id < 2004; id++)
            sent.SwarmPackages.Add(new SwarmPackage { SwarmID = id, BoidCount = 60000, SwarmAtTarget = true, SubSwarmState = (SwarmController.SubSwarmState)id });
        byte[] payload = sent.WriteBytes();

        var received = GroupPackage.ReadBytes(payload)!;

        Assert.Equal((256, 12.5, 1020), (payload.Length, received.Timestamp, received.SkillId1));
        Assert.Equal(new Vector2(3, 0), received.TargetPoint);
        Assert.Equal([2000, 2001, 2002, 2003], received.SwarmPackages.Select(static swarm => swarm.SwarmID));
        Assert.All(received.SwarmPackages, static swarm => Assert.Equal(400, swarm.BoidCount));
        Assert.Null(GroupPackage.ReadBytes(payload[..40]));
        Assert.Null(UnitValues.ReadBytes([1, 2, 3]));
    }
}
