namespace Marchwyn.LiveMission;

/// <summary>How one mission of the match ended, and what it gave the local player.</summary>
/// <param name="Id">The mission's number in the match, from 1.</param>
public sealed record LiveMissionResult(int Id)
{
    // the values of WinnerState
    public const int NoWinner = 0;
    public const int PlayerWon = 1;
    public const int BotWon = 2;

    /// <summary>
    /// <see cref="PlayerWon"/> means that any player won; <see cref="IsLocalWinner"/> tells whether it was the local
    /// one.
    /// </summary>
    public int WinnerState { get; init; }
    public int WinnerId { get; init; } = Marchwyn.LiveMission.LiveMission.Nobody;
    public string Username { get; init; } = "unknown";

    // of a player who won
    public string SocialId { get; init; } = "";
    public int PrestigeLevel { get; init; }

    public LiveMissionType LiveMissionType { get; init; }

    /// <summary>The mission's localised title.</summary>
    public string LiveMission { get; init; } = "None";

    public bool IsLocalWinner { get; init; }

    /// <summary>The league points that the local player got.</summary>
    public int LeaguePoints { get; init; }

    /// <summary>The local player got a chest; false when all slots were full.</summary>
    public bool UnlockedChest { get; init; }
}
