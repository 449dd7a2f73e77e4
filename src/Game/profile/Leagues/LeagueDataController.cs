namespace Marchwyn.Profile;

public sealed partial class LeagueDataController : Component
{
    public const int MaxStage = 9;

    private const int LeagueCount = 10;
    private const string BotLeagueScoreKey = "PlayerBotLeagueScore";

    public static LeagueDataController Instance { get; private set; }

    public LeagueData CurrentLeagueData { get; } = new();

    /// <summary>The offline league against bots, used when there is no backend league.</summary>
    public bool IsBotLeagueActive { get; private set; }

    /// <summary>The league stage, 0 to 10.</summary>
    public int CurrentPlayerStage { get; private set; }

    /// <summary>Shows the result of the last league, if it has ended.</summary>
    public IEnumerator<Wait> CheckLeagueResultCutscene(bool forceUpdate, bool isUpdateLeagueData)
    {
        yield break;
    }

    /// <summary>Points can be booked: the bot league is active, or the player is registered.</summary>
    public bool AcceptsPoints => IsBotLeagueActive || ServerCommunicationController.Instance.IsRegisteredOnServer;

    public void UpdateLeagueScore(int score)
    {
        DebugController.Log("#### UpdateLeagueScore - score: " + score);
        if (IsBotLeagueActive)
            UpdateBotLeague(score);
        else if (score > 0)
            ServerCommunicationController.Instance.UpdateAutoLeagueScore(score);
    }

    public void RefreshBotLeague() => UpdateBotLeague(0);

    public void UpdateBotLeague(int score)
    {
        DebugController.Log("#### UpdateBotLeague - isBotLeagueActive: " + IsBotLeagueActive);
        if (IsBotLeagueActive)
            Preferences.Set(BotLeagueScoreKey, Preferences.GetInt(BotLeagueScoreKey) + score);
    }

    /// <summary>0 to 9; it selects the arena.</summary>
    public int GetClampedPlayerStage() => Math.Clamp(CurrentPlayerStage, 0, MaxStage);

    public void IncreaseLeague() => CurrentPlayerStage = Math.Min(CurrentPlayerStage + 1, LeagueCount);

    public void DecreaseLeague() => CurrentPlayerStage = Math.Max(CurrentPlayerStage - 1, 0);

    protected override void Created() => Instance = this;
}
