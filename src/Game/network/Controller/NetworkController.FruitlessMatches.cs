namespace Marchwyn.Network;

/// <summary>
/// A search prefers the fullest room. So a stranger who spoils his would meet the same players again and again, if they did
/// not open a room of their own after a while.
/// </summary>
public sealed partial class NetworkController
{
    /// <summary>One is not enough: many players leave a match at once, to change a card, and want to be back.</summary>
    private const int MaxFruitlessMatches = 2;

    /// <summary>A master can end all missions at once, so what ends this soon after its start gave nothing.</summary>
    private const float MinMissionSeconds = 20;

    // the matches of others, one after the other, that the player left before a mission had ended
    private int fruitlessMatches;

    // of the match in which the player is
    private bool isFruitless;
    private float missionStartedAt;

    /// <summary>The next match is one of the player's own.</summary>
    internal void AvoidOthersMatches() => fruitlessMatches = MaxFruitlessMatches;

    // a stranger's public room can have the name of a friends' room
    private void NoteMatchEntry() => isFruitless = RequestedCode is null && Client.Room.LocalActor > 1;

    private void CountFruitlessMatch()
    {
        if (isFruitless)
            fruitlessMatches++;
        isFruitless = false;
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId)
    {
        if (isFruitless && Time.Real - missionStartedAt < MinMissionSeconds)
            return;
        isFruitless = false;
        fruitlessMatches = 0;
    }
}
