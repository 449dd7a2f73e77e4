/*
 * Keeps the army's soldier count and the strength that follows from it, and derives colour,
 * radius, speed and score reports from them and from the swarms. UpdateGroupBoidCount is the entry
 * point after a swarm's count has changed: it sums, raises the size events and then updates the
 * strength. UpdateGroupSwarms only reads both values, so it has to run after that to show the
 * current state.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>Adds up the soldiers of all swarms.</summary>
    public void UpdateGroupBoidCount()
    {
        int oldCount = groupBoidCount;
        groupBoidCount = 0;
        foreach (var swarm in swarms)
            groupBoidCount += swarm.GetCurrentBoidCount();
        // Skipped for the first count after zero, such as 0 to 10 at a spawn, and when the last
        // swarm is gone.
        if (oldCount != 0 && swarms.Count > 0)
            OnPlayerSwarmGroupSizeChanged?.Invoke(groupID, groupBoidCount, GroupColor);
        // The owner's event has no such condition: it also reports a rise from zero and a fall to
        // it.
        if (IsMine())
            OnSwarmGroupSizeChanged?.Invoke(oldCount, groupBoidCount);
        UpdateGroupStrength();
    }

    public void UpdateGroupStrength()
    {
        groupStength = SwarmStrength.GetSwarmStrength(groupBoidCount);
        // Raised on each call, even when the strength is the same as before.
        OnSwarmGroupStrengthChanged?.Invoke(groupStength, groupID, view.IsMine, isPlayerGroup);
    }

    /// <summary>Colours the army anew, as its strength compares with the player's: red is stronger, green weaker.</summary>
    public void UpdateGroupSwarms()
    {
        GroupColor = Color.White;
        if (TutorialController.Instance.CurrentTutorialStep > 0 && !IsMine() && SwarmsController.Instance.Exists())
        {
            // A player's army has his actor number as its group id. While he has no army, his
            // strength counts as 0.
            var own = SwarmsController.Instance.GetSwarmGroupByID(Multiplayer.Client.LocalPlayer.Actor);
            int ownStrength = own?.GetGroupStrength() ?? 0;
            // With an own strength of 3, an army of strength 5 turns red, one of 2 green, and one
            // of 3 stays white.
            GroupColor =
                ownStrength < groupStength ? Color.Red
                : ownStrength > groupStength ? Color.Green
                : Color.White;
        }
        foreach (var swarm in swarms)
            swarm.UpdateSwarmUI(groupBoidCount, GroupColor);
    }

    /// <summary>Points for soldiers that were won.</summary>
    public void UpdateSwarmScore(int scoreToAdd, LeaderboardController.PointIncreaseSource source)
    {
        if (!LeaderboardController.Instance.Exists())
        {
            DebugController.Log("LeaderboardController is null");
            return;
        }
        // Only the owner's client adds the points, so they aren't counted once per client.
        if (!view.IsMine)
            return;
        if (isPlayerGroup)
            LeaderboardController.Instance.AddScoreToPlayer(groupID, GetNetworkUserId(), scoreToAdd, 0, 0, 0, source);
        else if (swarmGroupAiController is { } bot)
            LeaderboardController.Instance.AddScoreToBot(
                groupID,
                bot.BotPlayer,
                scoreToAdd,
                0,
                0,
                0,
                LeaderboardController.PointIncreaseSource.Mercenary
            );
    }

    public int GetSwarmCount() => swarms.Count;

    public bool IsAlive() => swarms.Count > 0;

    public int GetGroupBoidCount() => groupBoidCount;

    /// <summary>The army's level, 0 to 9.</summary>
    public int GetGroupStrength() => groupStength;

    public float GetWholeSwarmGroupRadius() => Balancing.Instance.SwarmRadius[groupStength];

    public float GetAverangeSwarmSpeed()
    {
        float sum = 0;
        foreach (var swarm in swarms)
            sum += swarm.SwarmSpeedPerSecond;
        // The check for an empty army avoids 0 / 0, which would give NaN.
        return swarms.Count == 0 ? 0 : sum / swarms.Count;
    }

    public float GetWeakestSwarmStrength()
    {
        float weakest = float.PositiveInfinity;
        foreach (var swarm in swarms)
        {
            if (swarm.IsRunning)
                weakest = Math.Min(weakest, swarm.GetSwarmStrength());
        }
        // Positive infinity when no swarm is running, so a caller must not take the result for a
        // level unchecked.
        return weakest;
    }

    public float GetStrongestSwarmStrength()
    {
        float strongest = float.NegativeInfinity;
        foreach (var swarm in swarms)
        {
            if (swarm.IsRunning)
                strongest = Math.Max(strongest, swarm.GetSwarmStrength());
        }
        // Negative infinity when no swarm is running.
        return strongest;
    }
}
