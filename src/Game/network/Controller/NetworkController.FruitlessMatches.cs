namespace Marchwyn.Network;

/// <summary>
/// A search prefers the fullest room. So a stranger who spoils his would meet the same players again and again, if they did
/// not open a room of their own after a while.
/// </summary>
public sealed partial class NetworkController
{
    /// <summary>One is not enough: many players leave a match at once, to change a card, and want to be back.</summary>
    private const int MaxFruitlessMatches = 2;

    // the matches of others, one after the other, that the player left before a mission had ended
    private int fruitlessMatches;

    /// <summary>The next match is one of the player's own.</summary>
    internal void AvoidOthersMatches() => fruitlessMatches = MaxFruitlessMatches;

    private void CountFruitlessMatch()
    {
        bool isOthers = IsPublicRoom(Client.Room.Name) && Client.Room.LocalActor > 1;
        if (isOthers && LiveMissionController.Instance.GetLiveMissionResults().Count == 0)
            fruitlessMatches++;
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) => fruitlessMatches = 0;
}
