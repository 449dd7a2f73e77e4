/*
 * Turns game events into lifetime counters while a ranked match is played. Connecting to a room
 * opens the match and resets the per-match fields, each tick refreshes the distance and the army's
 * strength, and EndMatch adds time, distance and hero usage to the totals and saves. Kills,
 * conquests, gold and missions are counted at once and do not wait for the end. The flag
 * isMatchOpen ties the two ends together, so that one match is summed up once.
 */
namespace Marchwyn.Profile;

using Marchwyn.ConquerObject;

/// <summary>Counts what happens in a match.</summary>
public sealed partial class PlayerStats
{
    /// <summary>
    /// Null until the first tick of the match on which the army is alive.
    /// </summary>
    private Vector3? firstArmyCenter;
    private float matchWalkDistance;
    /// <summary>
    /// Set on connecting to a room for a ranked match and cleared by EndMatch. Without it, a cancel
    /// followed by quitting would add the same match twice.
    /// </summary>
    private bool isMatchOpen;

    /// <summary>The local army's level when it was last seen alive.</summary>
    public int LastArmyStrength { get; private set; }

    private static int LocalActor => Multiplayer.Client.LocalPlayer.Actor;

    public bool IsRankedMatch() =>
        GameState.Instance.CurrentPlayMode != GameState.PlayMode.Training && !TutorialController.Instance.IsInTutorial;

    protected override void Enabled()
    {
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        ConquerObject.OnObjectSuccessfulConquered += HandleOnObjectSuccessfulConquered;
        CollectableGold.OnPlayerPickedUpGold += HandleOnPlayerPickedUpGold;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        NetworkController.OnConnectToRoom += HandleOnConnectToRoom;
        GameController.OnCancelGame += HandleOnCancelGame;
        TimeController.OnTickAction += HandleOnTickAction;
    }

    /// <summary>
    /// Mirrors Enabled line by line. The events are static, so a handler left behind would keep
    /// this component referenced and count twice after the next Enabled.
    /// </summary>
    protected override void Disabled()
    {
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        ConquerObject.OnObjectSuccessfulConquered -= HandleOnObjectSuccessfulConquered;
        CollectableGold.OnPlayerPickedUpGold -= HandleOnPlayerPickedUpGold;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        NetworkController.OnConnectToRoom -= HandleOnConnectToRoom;
        GameController.OnCancelGame -= HandleOnCancelGame;
        TimeController.OnTickAction -= HandleOnTickAction;
    }

    // closing the window ends the match without its cancel sequence
    protected override void Quitting() => EndMatch();

    /// <summary>
    /// Callers raise the counter in the argument itself, so it grows even when no tag is sent, and
    /// the count received here is the new value.
    /// </summary>
    private static void SendTagAtThreshold(string tag, uint count, List<int> thresholds)
    {
        // The test is for equality, so a tag goes out only on reaching a threshold: with 10 and 50
        // in the list, a count of 10 sends it and 11 does not.
        if (PushNotificationController.Instance.IsPushServiceInit && thresholds.Exists(threshold => threshold == count))
            PushNotificationController.Instance.SendTag(tag, $"{count}");
    }

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool isVictimHuman,
        SwarmController.HitByType hitByType
    )
    {
        if (!IsRankedMatch())
            return;
        // The victim is checked first, so a death that the local player caused to their own army
        // counts as a loss and not as a kill.
        if (victimId == LocalActor)
            OwnArmyAnnihilated++;
        else if (killerId == LocalActor)
            SendTagAtThreshold(
                "EnemiesAnnihilated",
                ++EnemiesAnnihilated,
                Balancing.Instance.EnemiesAnnihilatedCountsForAchievement
            );
    }

    private void HandleOnObjectSuccessfulConquered(int conquererId, ConquerObject.Type type, Vector3 origin, int id)
    {
        if (!IsRankedMatch() || conquererId != LocalActor)
            return;
        // Conquests of other types match no branch and are not counted.
        if (type == ConquerObject.Type.TreasureSkill)
            SendTagAtThreshold(
                "SkillCardsConquered",
                ++SkillCardsConquered,
                Balancing.Instance.SkillCardCountsForAchievement
            );
        else if (type == ConquerObject.Type.PowerUp)
            PowerupsConquered++;
        else if (type == ConquerObject.Type.Treasure)
            TreasuresConquered++;
    }

    private void HandleOnPlayerPickedUpGold(int playerId, int amount, Vector3 origin, bool isPlayerSwarm)
    {
        if (IsRankedMatch() && playerId == LocalActor)
            TotalCollectedGold += (uint)amount;
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        if (IsRankedMatch())
            LiveMissionsPlayed++;
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // Both the actor number and the nickname must be those of the local player.
        if (IsRankedMatch() && winnerID == LocalActor && winnerName == Multiplayer.Client.LocalPlayer.Nickname)
            SendTagAtThreshold(
                "LiveMissionsWon",
                ++LiveMissionsWon,
                Balancing.Instance.LiveMissionWonCountsForAchievement
            );
    }

    private void HandleOnConnectToRoom()
    {
        // Also clears the flag for an unranked match, so that its cancel finds nothing to sum up.
        isMatchOpen = IsRankedMatch();
        if (!isMatchOpen)
            return;
        AnalyticsController.Instance.TrackBattleStarted();
        BattleCount++;
        firstArmyCenter = null;
        matchWalkDistance = 0;
        LastArmyStrength = 0;
        // Null means no quick-equipped card, so the cards in the equipped slots are counted.
        TrackSelectedSkills(null);
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => EndMatch();

    private void EndMatch()
    {
        // a cancel without a match would count the last match's time again
        if (!isMatchOpen || !IsRankedMatch())
            return;
        // Cleared before the sums, so that a second call, such as quitting after a cancel, returns
        // early.
        isMatchOpen = false;
        uint seconds = (uint)TimeController.Instance.Playtime;
        TotalPlaytimeInSeconds += seconds;
        // The cast drops the fraction: a distance of 120.9 adds 120.
        TotalDistanceWalked += (uint)matchWalkDistance;
        // Without a hero the time goes into the total only. The sum of the hero times can
        // therefore be less than TotalPlaytimeInSeconds.
        if (Player.Instance.CurrentNation.GetCurrentHero() is { Id: not Hero.HeroIds.None } hero)
            AddHeroUsage((int)hero.Id, seconds);
        AnalyticsController.Instance.TrackBattleEnded();
        // Comes last, so that the save includes the totals just added.
        SaveController.Instance.Save();
    }

    /// <summary>The distance of a match is the straight line from where the army began, not its path.</summary>
    private void HandleOnTickAction()
    {
        // When the army is dead or gone, the last distance and strength stay in place, and
        // EndMatch still has them.
        if (
            !TimeController.Instance.IsGameRunning
            || SwarmGroupController.Instance.OrNull() is not { } army
            || !army.IsAlive()
        )
            return;
        var center = army.GetGroupCenter();
        // The first tick fixes the start, which gives 0. The value is replaced and not added up:
        // from (0, 0, 0) to (3, 0, 4) it is 5, and back at the start it is 0 again.
        matchWalkDistance = Vector3.Distance(firstArmyCenter ??= center, center);
        LastArmyStrength = army.GetGroupStrength();
    }
}
