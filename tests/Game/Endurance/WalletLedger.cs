namespace Marchwyn.Tests.Game.Endurance;

using System.Diagnostics;
using Marchwyn.Profile;

/// <summary>Follows the three wallets: each change must have been announced, and is booked under who made it.</summary>
internal sealed class WalletLedger
{
    private static readonly string[] Bookkeepers =
    [
        "Wallet",
        nameof(WalletLedger),
        nameof(CurrencyGold),
        nameof(CurrencyRuby),
        nameof(CurrencyGlobe),
        nameof(Payment),
        nameof(SaveController),
        "SafeCall",
        "SaveTransaction",
    ];

    private readonly Dictionary<string, (int Times, long Sum)> causes = [];
    private readonly int[] expected = new int[3];

    /// <summary>What the books say that the player owns; null before he owns anything.</summary>
    public int[]? Balances { get; private set; }

    public IEnumerable<string> Causes =>
        causes.OrderBy(static pair => pair.Key).Select(static pair => $"{pair.Key}: {pair.Value}");

    private static int[] Actual => [CurrencyGold.Gold, CurrencyRuby.Rubies, CurrencyGlobe.Globes];

    /// <summary>Follows the wallets of a game that has just opened.</summary>
    /// <param name="closedWith">What the last game closed with.</param>
    public void Open(int[]? closedWith)
    {
        (closedWith ?? Actual).CopyTo(expected, 0);
        Balances = expected;
        CurrencyGold.OnPlayerGoldChanged += (total, amount, increase) => Book(0, total, amount, increase);
        CurrencyRuby.OnPlayerRubiesChanged += (total, amount, increase) => Book(1, total, amount, increase);
        CurrencyGlobe.OnPlayerGlobesChanged += (total, amount, increase) => Book(2, total, amount, increase);
    }

    /// <summary>The faults since the last check.</summary>
    public IEnumerable<string> Check()
    {
        var actual = Actual;
        for (int i = 0; i < actual.Length; i++)
        {
            if (actual[i] < 0)
                yield return $"wallet {i} holds {actual[i]}";
            if (actual[i] != expected[i])
                yield return $"wallet {i} holds {actual[i]}, but {expected[i]} is booked";
            expected[i] = actual[i];
        }
    }

    private void Book(int wallet, int total, int amount, bool increase)
    {
        // a wallet that is set, as by a load, names its new balance as the amount
        int change =
            increase ? amount
            : total == amount ? total - expected[wallet]
            : -amount;
        expected[wallet] += change;
        string cause = $"{(RewardType)(wallet == 2 ? 9 : wallet + 1)} {FindCause()}";
        var (times, sum) = causes.GetValueOrDefault(cause);
        causes[cause] = (times + 1, sum + change);
    }

    private static string FindCause() =>
        new StackTrace()
            .GetFrames()
            .Select(static frame => frame.GetMethod())
            .Where(static method =>
                method?.DeclaringType?.FullName?.StartsWith("Marchwyn", StringComparison.Ordinal) == true
            )
            .Select(static method => $"{method!.DeclaringType!.FullName}.{method.Name}".Replace("Marchwyn.", "")) // filtered
            .FirstOrDefault(static name => !Bookkeepers.Any(name.Contains))
        ?? "nobody";
}
