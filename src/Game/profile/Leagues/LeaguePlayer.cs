/*
 * Plain mutable holder that ScoreEntry.GetLeaguePlayer fills from a parsed row; until then it
 * stands at level 1 with empty texts.
 */
namespace Marchwyn.Profile;

/// <summary>A league row as the screens show it.</summary>
public sealed class LeaguePlayer
{
    public string UserId { get; set; } = "";
    public string PlayerName { get; set; } = "";
    public string SocialId { get; set; } = "";
    public int Score { get; set; }
    public int Level { get; set; } = 1;
    public int PrestigeLevel { get; set; }
    public int Portrait { get; set; } = PlayerPortraits.None;
}
