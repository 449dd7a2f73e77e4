/*
 * Gathers the MatchResult of one running match from two sources: game events, which the
 * constructor subscribes to, and the state of the armies, which Sample reads at each call. Times
 * count from the construction of the observer, so it has to be created when the match begins.
 * Finish comes last and copies the totals and averages into the result, which the events have been
 * filling directly.
 */
namespace Marchwyn.Tests.Balance;

using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Listens to a match and samples its armies.</summary>
internal sealed class MatchObserver
{
    /// <summary>
    /// Created before the two watches that receive it, so that they work on this same instance.
    /// </summary>
    private readonly MatchResult result;
    private readonly GiantWatch giants;
    private readonly LeaderWatch leader = new();
    private readonly EarningsWatch earnings;
    private readonly double start = Time.ExactNow;
    private readonly Average ownSize = new(),
        botSize = new();
    /// <summary>
    /// The finishing event brings only the winner, so the kind and start of the mission are kept
    /// from the starting event.
    /// </summary>
    private LiveMissionType missionType;
    private double missionStart;
    private int botDefeats;

    public MatchObserver(MatchSetup setup)
    {
        result = new MatchResult(setup);
        giants = new GiantWatch(result);
        earnings = new EarningsWatch(result);
        LiveMissionController.OnLiveMissionStarted += mission =>
            (missionType, missionStart) = (mission.LiveMissionType, Now);
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        // Without a winner or attacker the id is null, which equals no player's id, and AddTaken
        // ignores the damage.
        SwarmGroupController.OnSwarmWonFight += (winner, damage) => AddTaken(winner?.GetGroupId(), damage);
        SwarmController.OnSwarmReceivedSkillDamage += (attacker, _, damage) => AddTaken(attacker?.GetGroupID(), damage);
    }

    private static int OwnId => Multiplayer.Client.LocalPlayer.Actor;

    private double Now => Time.ExactNow - start;

    public void Sample()
    {
        giants.Sample(Now);
        leader.Sample(Now);
        var own = SwarmGroupController.Instance;
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            // Dead armies add no zeros, so the average sizes cover only the time alive.
            if (!army.IsAlive())
                continue;
            (army == own ? ownSize : botSize).Add(army.GetGroupBoidCount());
            // The player's own army passes through here too, but is never weaker than itself. The
            // ??= keeps the first sighting.
            if (own.IsAlive() && IsWeakerInView(army))
                result.WeakerArmySeen ??= Now;
        }
    }

    public MatchResult Finish()
    {
        result.Seconds = Now;
        result.Earnings = earnings.Result;
        result.LeaderChanges = leader.Changes;
        result.AverageSize = ownSize.Value;
        result.AverageBotSize = botSize.Value;
        // The player's army is taken off the count, and the cast prevents integer division: 30 bot
        // defeats among 21 armies give 30 / 20 = 1.5.
        result.BotDefeats = (double)botDefeats / (SwarmsController.Instance.GetAllSwarmGroups().Count - 1);
        return result;
    }

    private static bool IsWeakerInView(SwarmGroupController army) =>
        army.GetGroupStrength() < SwarmGroupController.Instance.GetGroupStrength()
        && Helpers.EventOnScreen(army.GetGroupCenter());

    private void AddTaken(int? armyId, int soldiers)
    {
        if (armyId == OwnId)
            result.SoldiersTaken += soldiers;
    }

    /// <summary>
    /// Nobody is tested first, then the player; any other id is a bot. A mission from second 120 to
    /// 165 is stored with 45 s.
    /// </summary>
    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) =>
        result.Missions.Add(
            new MissionResult(
                missionType,
                winnerId == LiveMission.Nobody ? Winner.Nobody
                    : winnerId == OwnId ? Winner.Player
                    : Winner.Bot,
                Now - missionStart
            )
        );

    private void HandleOnPlayerKilled(int victim, int killer, bool wasPlayer, SwarmController.HitByType hitBy)
    {
        if (!wasPlayer)
        {
            botDefeats++;
            return;
        }
        result.FirstDefeat ??= Now;
        result.Defeats.Add(hitBy);
    }

    private sealed class Average
    {
        private double sum;
        private int count;

        /// <summary>
        /// Without samples this is 0 / 1 = 0 instead of NaN.
        /// </summary>
        public double Value => sum / Math.Max(1, count);

        public void Add(double value)
        {
            sum += value;
            count++;
        }
    }
}
