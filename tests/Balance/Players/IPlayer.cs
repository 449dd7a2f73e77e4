namespace Marchwyn.Tests.Balance.Players;

/// <summary>Plays the local army. Called once before each fixed step of the match.</summary>
internal interface IPlayer
{
    void Play();
}
