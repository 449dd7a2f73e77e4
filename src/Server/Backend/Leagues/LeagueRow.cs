namespace Marchwyn.Server.Backend.Leagues;

using System.Text.Json.Serialization;

/// <summary>A row of a league's table, as it is sent.</summary>
internal sealed record LeagueRow(
    int UserId,
    string Username,
    string SocialId,
    long Score,
    int Level,
    int Prestige,
    int? Portrait,
    [property: JsonIgnore] long ScoreTime
);
