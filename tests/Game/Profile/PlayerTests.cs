/*
 * Checks what wallets, rewards, experience, the player's name and reward parsing do at their
 * limits. xUnit builds a new instance for each case, so the world and the event list start fresh,
 * and Dispose ends that world. Listeners write what they hear into the shared list, and a test
 * compares the joined text, which pins the order of events as well as their values.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Xunit;

/// <summary>Wallets, level and name.</summary>
public sealed class PlayerTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    /// <summary>
    /// A price of 0 still counts as a payment and raises both events with an amount of 0. A price
    /// of -1 is refused without an event, while 11 from a wallet of 10 is refused with "short".
    /// </summary>
    [Theory]
    [InlineData(10, true, 0, "0 10 False|GoldSink Chest")]
    [InlineData(0, true, 10, "10 0 False|GoldSink Chest")]
    [InlineData(11, false, 10, "short")]
    [InlineData(-1, false, 10, "")]
    public void A_wallet_pays_what_it_holds_and_reports_why(int price, bool isPaid, int left, string expected)
    {
        CurrencyGold.SetGold(10);
        CurrencyGold.OnPlayerGoldChanged += (total, amount, increase) => events.Add($"{total} {amount} {increase}");
        CurrencyGold.OnPlayerNotEnoughGold += () => events.Add("short");
        AnalyticsController.OnGenericEvent += (name, properties) => events.Add($"{name} {properties?["SinkReason"]}");

        Assert.Equal(isPaid, CurrencyGold.RemoveGold(price, SinkType.Chest));

        Assert.Equal((left, expected), (CurrencyGold.Gold, string.Join('|', events)));
    }

    /// <summary>
    /// Adding int.MaxValue to 10 would overflow an int, so the balance has to stop at the maximum.
    /// </summary>
    [Theory]
    [InlineData(5, 15)]
    [InlineData(-5, 10)]
    [InlineData(int.MaxValue, int.MaxValue)]
    public void A_reward_never_lowers_a_balance(int amount, int expected)
    {
        CurrencyGlobe.SetGlobes(10);

        Player.Instance.AddReward(new Reward(RewardType.Globes, amount, ""));

        Assert.Equal(expected, CurrencyGlobe.Globes);
    }

    /// <summary>
    /// The curve asks 100 XP times the level. From level 1, 450 XP pay 100 and 200 for two levels
    /// and leave 150 of the 300 needed next, hence a progress of 0.5. At the cap of 50, OnLevelUp
    /// is raised a second time with 50.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 0, "0 0")]
    [InlineData(1, 100, 2, 0, "2|0 1")]
    [InlineData(1, 450, 3, 150, "2|3|0.5 2")]
    [InlineData(2, -20, 2, -20, "0 0")]
    [InlineData(49, 4900, 50, 0, "50|50|0 1")]
    [InlineData(50, 5000, 50, 0, "51|50|0 1")]
    public void Experience_becomes_levels_one_by_one(int from, int xp, int level, int xpLeft, string expected)
    {
        Balancing.Instance.PlayerLevelXpCurve = Curve.Linear((1, 100), (50, 5000));
        Level.PlayerLevel = from;
        Level.OnLevelUp += newLevel => events.Add($"{newLevel}");
        Level.OnProgressChanged += (progress, levelUps) => events.Add($"{progress} {levelUps}");

        Level.AddXp(xp);

        Assert.Equal((level, xpLeft, expected), (Level.PlayerLevel, Level.CurrentXp, string.Join('|', events)));
    }

    [Theory]
    [InlineData("rex_17", "REX")]
    [InlineData(@"bj\u00d6rn", "BJÖRN")]
    public void A_name_is_stored_in_capitals_and_announced_once(string typed, string name)
    {
        Player.OnPlayerNameChanged += events.Add;

        Player.Instance.PlayerName = typed;
        // The second name equals the stored one, so it must not raise the event again.
        Player.Instance.PlayerName = name;

        Assert.Equal([name], events);
        Assert.Equal((name, name), (Preferences.GetText("PlayerName"), Multiplayer.Client.LocalPlayer.Nickname));
    }

    /// <summary>
    /// Enum parsing in .NET accepts numbers as text, so "1" has to be refused explicitly, as does
    /// the wrong case in "gold".
    /// </summary>
    [Theory]
    [InlineData("gold")]
    [InlineData("1")]
    public void A_reward_type_is_read_only_by_its_exact_name(string name) =>
        Assert.Throws<FormatException>(() => Reward.Parse(new JSONObject { ["RewardType"] = name }));
}
