namespace Marchwyn.Core;

using System.Globalization;

/// <summary>Leads a match from its start to its end, and counts what the player did in it.</summary>
public sealed partial class GameController : Component
{
    public delegate void OnRestartHandler();

    public static event OnRestartHandler? OnRestart;

    public delegate void OnGamePointsChangedHandler(uint points, LeaderboardController.PointIncreaseSource pointIncreaseSource);

    public static event OnGamePointsChangedHandler? OnGamePointsChanged;

    public delegate void OnCancelGameStartedHandler();

    public static event OnCancelGameStartedHandler? OnCancelGameStarted;

    public delegate void OnCancelGameHandler(bool forceCancel, bool skipWaitingTime);

    public static event OnCancelGameHandler? OnCancelGame;

    public delegate void OnCancelGameCompletedHandler();

    public static event OnCancelGameCompletedHandler? OnCancelGameCompleted;

    public delegate void OnFriendsMatchStartedHandler();

    public static event OnFriendsMatchStartedHandler? OnFriendsMatchStarted;

    private uint leaguePointsToAddToUser;

    /// <summary>Null after its end.</summary>
    public static GameController Instance { get; private set; }

    public static Enums.LeaveGameLogEvent LeaveGameLogEvent { get; set; }

    /// <summary>The menus write numbers as in "1.234,50".</summary>
    public static CultureInfo CultureInfo { get; } = CreateCulture();

    public bool IsRoundStarted { get; set; }

    /// <summary>League points of this match that are not booked yet.</summary>
    public uint LeaguePointsToAddToUser
    {
        get => leaguePointsToAddToUser;
        set
        {
            if (leaguePointsToAddToUser == value)
                return;
            leaguePointsToAddToUser = value;
            OnGamePointsChanged?.Invoke(value, LeaderboardController.Instance.LastPointIncreaseSource);
        }
    }

    /// <summary>Who won the round.</summary>
    public RoomPlayer? PlayerOfTheMatch { get; set; }

    /// <summary>The match is being left.</summary>
    public bool GameCanceled { get; set; }
    public bool HasLevelUp { get; set; }
    public int CurrentRank { get; set; } = 1;

    // what the player did in this match
    public int Kills { get; private set; }
    public int Deaths { get; private set; }
    public int ConqueredCamps { get; private set; }
    public int ConqueredRunestone { get; private set; }
    public int ConqueredTreasures { get; private set; }
    public int ConqueredBuffs { get; private set; }

    public void RegisterKill() => Kills++;

    public void RegisterDeath() => Deaths++;

    public void SetPlayerRank(int rank) => CurrentRank = rank;

    public void SetTutorialGameResultValues() => LeaguePointsToAddToUser = 10 * (uint)Level.GetRequiredXpForLevel(2);

    protected override void Created() => Instance = this;

    private static CultureInfo CreateCulture()
    {
        // by hand: a machine may lack the data of other cultures
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        culture.NumberFormat.NumberGroupSeparator = ".";
        culture.NumberFormat.NumberDecimalSeparator = ",";
        return culture;
    }
}
