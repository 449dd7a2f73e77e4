namespace Marchwyn.Network;

/// <summary>
/// A search prefers the fullest room. So a stranger who spoils his would meet the same players again and again, if they did
/// not open a room of their own after a while.
/// </summary>
public sealed partial class NetworkController
{
    /// <summary>One is not enough: many players leave a match at once, to change a card, and want to be back.</summary>
    private const int MaxFruitlessMatches = 2;

    /// <summary>A master can end all missions at once, so what ends this soon gave nothing.</summary>
    private const float MinMissionSeconds = 20;

    // the matches of others, one after the other, that gave the player nothing
    private int fruitlessMatches;

    // of the match in which the player is
    private bool isOthersMatch;
    private bool hadRealMission;
    private int endedMissions;
    private float enteredAt;
    private float missionStartedAt;

    /// <summary>With the pauses between them, honest missions can't have come sooner.</summary>
    private float MinMatchSeconds =>
        MinMissionSeconds + (endedMissions - 1) * Balancing.Instance.LiveMissionDelayBetweenMissions;

    /// <summary>
    /// The next match is one of the player's own: without ended missions, leaving this one doesn't reset the count.
    /// </summary>
    internal void AvoidOthersMatches() => (fruitlessMatches, endedMissions) = (MaxFruitlessMatches, 0);

    // a stranger's public room can have the name of a friends' room
    private void NoteMatchEntry()
    {
        isOthersMatch = RequestedCode is null && Client.Room.LocalActor > 1;
        (hadRealMission, endedMissions, enteredAt) = (false, 0, Time.Real);
    }

    private void CountFruitlessMatch()
    {
        if (isOthersMatch && (!hadRealMission || Time.Real - enteredAt < MinMatchSeconds))
            fruitlessMatches++;
        else if (endedMissions > 0)
            fruitlessMatches = 0;
        (isOthersMatch, endedMissions) = (false, 0);
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId)
    {
        endedMissions++;
        hadRealMission |= Time.Real - missionStartedAt >= MinMissionSeconds;
    }
}
