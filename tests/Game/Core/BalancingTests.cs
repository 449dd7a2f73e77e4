/*
 * Checks how the tuning table is filled and read. The shipped file is laid over the built-in
 * values and is held to strict rules: Balancing.Validate throws on a mistake. Text from a server
 * is treated leniently: ParseBalancing takes the usable values and keeps the old ones elsewhere.
 * IsBalancingLoaded tells whether such text was taken last. Each test works on the table of its
 * own GameWorld.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Profile;
using Xunit;

public sealed class BalancingTests : IDisposable
{
    private readonly GameWorld world = new();

    private static Balancing Table => Balancing.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_shipped_file_replaces_the_built_in_values()
    {
        Assert.Equal(28, Table.SwarmRadius[9]);
        Assert.Equal(20000, Table.PlayerLevelXpCurve.Evaluate(50));
        // The flag stays false although the shipped values are in force, as it does not stand for
        // the shipped file.
        Assert.False(Balancing.IsBalancingLoaded);
    }

    /// <summary>
    /// The last two rows put a short list in front and hand the old list to another key, so the
    /// text remains valid JSON and only the content is wrong.
    /// </summary>
    [Theory]
    [InlineData("\"BaseRadius\"", "\"BaseRadios\"", "BaseRadios is unknown")]
    [InlineData("{ \"LiveMissionType\": 4", "{ \"LiveMissionType\": 99", "LiveMissionData[4].LiveMissionType is 99")]
    [InlineData(
        "\"LiveMissionData\": [",
        "\"LiveMissionData\": [], \"LiveMissionAiSkillCardSets\": [",
        "no entry for None"
    )]
    [InlineData("\"SwarmRadius\": [", "\"SwarmRadius\": [1], \"SplitTime\": [", "SwarmRadius is too short")]
    public void A_mistake_in_the_shipped_file_stops_the_start_with_its_line(string right, string wrong, string error)
    {
        string text = File.ReadAllText(Path.Combine(World.Current.Settings.ContentFolder!, "tuning", "balancing.json"));
        int line = text.AsSpan(0, text.IndexOf(right, StringComparison.Ordinal)).Count('\n') + 1;
        var folder = Directory.CreateTempSubdirectory("content");
        try
        {
            string file = Path.Combine(folder.CreateSubdirectory("tuning").FullName, "balancing.json");
            File.WriteAllText(file, text.Replace(right, wrong));

            var exception = Assert.Throws<ContentException>(() => Balancing.Validate(folder.FullName));

            // The path in the message begins with "content" whatever the folder is really called;
            // this one has a random ending.
            Assert.StartsWith($"content/tuning/balancing.json:{line}: ", exception.Message);
            Assert.Contains(error, exception.Message);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// An unknown name or a value of the wrong kind costs only that entry: the round time of 300 is
    /// still taken, while MaxZoom stays 37 and the too short SwarmRadius keeps its 10 entries. Text
    /// that is not complete JSON changes nothing, even if a value in it could be read.
    /// </summary>
    [Theory]
    [InlineData("""{"RoundTimeInSeconds": 300, "NoSuchValue": 1, "MissionChestType": "Gold"}""", true)]
    [InlineData("""{"RoundTimeInSeconds": 300, "MaxZoom": "far", "SwarmRadius": [5, 8]}""", true)]
    [InlineData("""{"RoundTimeInSeconds": 300, "LiveMissionData": [{"DurationInSeconds": "long"}]}""", true)]
    [InlineData("""{"RoundTimeInSeconds": 300""", false)]
    [InlineData("<html>Sorry</html>", false)]
    public void The_right_values_of_a_tuning_file_are_taken(string text, bool isTaken)
    {
        int missions = Table.LiveMissionData.Count;

        Table.ParseBalancing(text);

        Assert.Equal(isTaken, Balancing.IsBalancingLoaded);
        Assert.Equal(isTaken ? 300u : 600u, Table.RoundTimeInSeconds);
        Assert.Equal((37, 10, missions), (Table.MaxZoom, Table.SwarmRadius.Count, Table.LiveMissionData.Count));
    }

    [Fact]
    public async Task The_servers_file_is_in_force_until_a_later_download_fails()
    {
        string file = Path.GetTempFileName();
        await File.WriteAllTextAsync(file, """{"MaxZoom": 41}""", TestContext.Current.CancellationToken);
        await using var server = await LiveServer.StartAsync($"--tuning={file}");
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;

        world.Until(Download());
        Assert.Equal((true, 41), (Balancing.IsBalancingLoaded, Table.MaxZoom));

        await server.StopAsync();
        world.Until(Download());
        // The failed download only resets the flag; the 41 from the earlier one stays in the
        // table.
        Assert.Equal((false, 41), (Balancing.IsBalancingLoaded, Table.MaxZoom));
        File.Delete(file);
    }

    [Fact]
    public void Prices_and_rewards_are_looked_up_within_their_bounds()
    {
        // Only ranks 1 to 3 are paid, and ranks outside them give 0 instead of failing. The time
        // price likewise has a floor of 60 and no longer rises above 10000.
        Assert.Equal([0, 3, 2, 1, 0], Enumerable.Range(0, 5).Select(Table.GetLeagueRankReward));
        Assert.Equal(60, Table.CalcTimeOnPrice(0));
        Assert.Equal(Table.CalcTimeOnPrice(10000), Table.CalcTimeOnPrice(1e9f));
        Assert.Equal((5, 15), (Table.CalcSkipPrice(1), Table.CalcSkipPrice(3600)));
        Assert.Equal(2, Table.ConvertGoldToRubies(149));
    }

    [Fact]
    public void Invite_rewards_come_from_the_backend()
    {
        // "?" is not a pair and is skipped, the unknown "foo" counts as gold, and 2.9 is cut to 2.
        // The second call has no list at all and must leave these rewards in place.
        Table.ParseConfigJSON(
            JSONObject.Parse("""{"values": {"invite_rewards": [["gold", 200], "?", ["foo", 7], ["gems", 2.9]]}}""")!
        );
        Table.ParseConfigJSON(JSONObject.Parse("""{"values": {"invite_rewards": 5}}""")!);

        Assert.Equal(
            [(RewardType.Gold, 200), (RewardType.Gold, 7), (RewardType.Rubies, 2)],
            Table.LeagueInviteRewards.Select(static reward => (reward.RewardType, reward.RewardValue))
        );
    }

    /// <summary>
    /// Starts the routine once and returns only the question whether it is done. Starting it inside
    /// the lambda would begin a new download each time Until asks.
    /// </summary>
    private static Func<bool> Download()
    {
        var download = Table.StartRoutine(Table.LoadBalancingData(force: true));
        return () => download.IsDone;
    }
}
