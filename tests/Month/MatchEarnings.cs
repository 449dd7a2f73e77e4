namespace Marchwyn.Tests.Month;

/// <summary>What a match does to a player's belongings.</summary>
/// <param name="CardUses">The uses of his own cards, which wear them.</param>
/// <param name="LentShots">The shots with the card that an arrow festival lends him.</param>
/// <param name="Kills">Each mends his cards a little.</param>
internal sealed record MatchEarnings(int MissionsWon, int Coins, int CardUses, int LentShots, int Kills);
