namespace Marchwyn.Server.Backend.Data;

/// <summary>How a season ended for a player. The numbers are stored.</summary>
internal enum Outcome
{
    Open = 0,
    Stays = 1,
    Advances = 2,
    StepsDown = 3,
}
