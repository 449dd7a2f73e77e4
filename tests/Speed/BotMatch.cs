namespace Marchwyn.Tests.Speed;

using System.Numerics;
using System.Text;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;

/// <summary>Watches eight bots play: who hunts whom, how often they fight, how far they walk and where they get stuck.</summary>
internal sealed class BotMatch
{
    private const int FirstId = 900, Minutes = 10;
    private const float SecondsToRecruit = 4;

    private static readonly int[] Soldiers = [10, 10, 14, 20, 30, 45, 70, 120];

    private readonly List<Watched> bots = [];
    private int blows, kills;

    public static string Run(int seed)
    {
        using var world = ArmyMeasure.OpenIsland(seed);
        return new BotMatch().Play(world);
    }

    private string Play(World world)
    {
        TimeController.Instance.IsGameRunning = true;
        var places = Scenes.FindAllByTag("SpawnPoint").ConvertAll(static place => Helpers.Vector3ToVector2(place.Position));
        for (int i = 0; i < Soldiers.Length; i++)
        {
            var army = March.Muster(FirstId + i, false, Soldiers[i], places[i * 2]);
            army.UpdateBotDifficulty((AiStrength)(i % 5));
            army.SetAI(true);
            bots.Add(new Watched(army));
        }
        SwarmGroupController.OnSwarmWonFight += (_, _) => blows++;
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (id, _) => Find(id)!.Orders++;
        SwarmGroupController.OnPlayerKilled += (victim, killer, _, _) =>
        {
            kills++;
            Find(victim)!.Deaths++;
            if (Find(killer) is { } winner)
                winner.Kills++;
        };

        float sinceRecruits = 0;
        for (int step = 0; step < Minutes * 60 * 25; step++)
        {
            world.Advance(Time.Step);
            foreach (var bot in bots)
                bot.Look();
            if ((sinceRecruits += Time.Step) < SecondsToRecruit)
                continue;
            sinceRecruits = 0;
            Recruit();
        }
        return Report();
    }

    /// <summary>In the place of camps and free soldiers: whoever is small finds some.</summary>
    private void Recruit()
    {
        var army = bots[RandomNumbers.Shared.Range(0, bots.Count)].Army;
        if (army.IsAlive() && army.GetGroupBoidCount() < 200)
            army.GetSwarms()[0].AddBoids(5, LeaderboardController.PointIncreaseSource.Mercenary);
    }

    private Watched? Find(int id) => bots.Find(bot => bot.Army.GetGroupID() == id);

    private string Report()
    {
        var text = new StringBuilder();
        text.AppendLine($"{blows / (float)Minutes:0.0} blows and {kills / (float)Minutes:0.0} defeats a minute");
        text.AppendLine("  strength    soldiers  won lost  walked  orders/min  hunting fleeing searching  stuck");
        foreach (var bot in bots)
            text.AppendLine($"  {bot.Tell(Minutes)}");
        return text.ToString();
    }
}
