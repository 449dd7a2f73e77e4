namespace Marchwyn.Tests.Month;

using Marchwyn.Core;
using Marchwyn.Network;
using Marchwyn.Profile;

/// <summary>How a day ended, and what it brought.</summary>
/// <param name="IsArmed">He began every match with two usable cards and the gold to repair one.</param>
internal sealed record Day(int Number, int Upgrades, bool IsArmed, List<string> News)
{
    public const string Header = "day level league   gold rubies globes upgrades  new";

    public int Level { get; } = Profile.Level.PlayerLevel;
    public int Gold { get; } = CurrencyGold.Gold;
    public int Rubies { get; } = CurrencyRuby.Rubies;
    public int Globes { get; } = CurrencyGlobe.Globes;
    public int Stage { get; } = LeagueDataController.Instance.GetClampedPlayerStage();
    public bool HasHero { get; } = Player.Instance.CurrentNation.HeroTimer.IsTimerRunning;

    public bool IsAtTopLevel { get; } = Profile.Level.PlayerLevel >= Balancing.Instance.MaxPlayerLevel;

    /// <summary>He has won the last league, and can take his first prestige level.</summary>
    public bool IsChampion { get; } = LeagueDataController.Instance.CanFinishLeague;

    /// <summary>The volcano is the first island after the forest.</summary>
    public bool IsOnVolcano => Arenas.ForStage(Stage) != Arenas.ForStage(0);

    public override string ToString() =>
        $"{Number, 3} {Level, 5} {Stage, 6} {Gold, 6} {Rubies, 6} {Globes, 6} {Upgrades, 8}  {string.Join(", ", News)}";
}
