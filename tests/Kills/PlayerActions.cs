namespace Marchwyn.Tests.Kills;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Microsoft.Extensions.Time.Testing;

/// <summary>A player who earns and spends at random. Each action must reach the disk as one step.</summary>
internal sealed class PlayerActions(RandomNumbers random, FakeTimeProvider clock)
{
    private static readonly RewardType[] RewardTypes =
    [
        RewardType.Gold,
        RewardType.Rubies,
        RewardType.Globes,
        RewardType.XP,
    ];

    private readonly Queue<int> flights = [];

    /// <summary>Does something that is possible now, and returns its name.</summary>
    public string Act()
    {
        Func<bool>[] actions = [CollectCoin, StartFlight, LandFlight, Exchange, Pause];
        while (true)
        {
            var action = Pick(actions);
            if (action())
                return action.Method.Name;
        }
    }

    public bool Pause()
    {
        if (random.Value > 0.3f)
            return false;
        World.Current.Pause(true);
        clock.Advance(TimeSpan.FromMinutes(1));
        World.Current.Pause(false);
        return true;
    }

    private T Pick<T>(IReadOnlyList<T> items) => items[random.Range(0, items.Count)];

    private bool CollectCoin()
    {
        CurrencyGold.AddGold(random.Range(1, 500));
        World.Current.Advance(0.04);
        return true;
    }

    private bool StartFlight()
    {
        flights.Enqueue(PendingRewards.Add(new Reward(Pick(RewardTypes), random.Range(1, 30), "")));
        return true;
    }

    private bool LandFlight()
    {
        if (!flights.TryDequeue(out int ticket))
            return false;
        PendingRewards.Grant(ticket);
        return true;
    }

    private bool Exchange()
    {
        SaveController.Commit(static () =>
        {
            if (CurrencyRuby.RemoveRubies(2, SinkType.ExchangeToGlobes))
                CurrencyGlobe.AddGlobes(1);
        });
        return true;
    }
}
