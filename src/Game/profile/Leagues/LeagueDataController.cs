namespace Marchwyn.Profile;

public sealed partial class LeagueDataController : Component
{
    private const int HighestStage = 9;
    private const int LeagueCount = 10;

    public static LeagueDataController Instance { get; private set; }

    public LeagueData CurrentLeagueData { get; } = new();

    /// <summary>The league against bots, while no backend keeps one.</summary>
    public bool IsBotLeagueActive { get; private set; }

    /// <summary>0 to 10.</summary>
    public int CurrentPlayerStage { get; private set; }

    /// <summary>Shows how the last league ended, when it did.</summary>
    public IEnumerator<Wait> CheckLeagueResultCutscene(bool forceUpdate, bool isUpdateLeagueData)
    {
        yield break;
    }

    public void RefreshBotLeague()
    {
    }

    /// <summary>0 to 9: it decides on the island.</summary>
    public int GetClampedPlayerStage() => Math.Clamp(CurrentPlayerStage, 0, HighestStage);

    public void IncreaseLeague() => CurrentPlayerStage = Math.Min(CurrentPlayerStage + 1, LeagueCount);

    public void DecreaseLeague() => CurrentPlayerStage = Math.Max(CurrentPlayerStage - 1, 0);

    protected override void Created() => Instance = this;
}
