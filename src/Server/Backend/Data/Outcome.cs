namespace Marchwyn.Server.Backend.Data;

/// <summary>How a season ended for a player. The numbers are stored.</summary>
internal enum Outcome
{
    Open = 0,
    Stays = 1,
    Advances = 2,
    StepsDown = 3,

    /// <summary>He has left the group. The seat is a bot's again, and only keeps his matches, which the bots go by.</summary>
    Left = 4,
}
