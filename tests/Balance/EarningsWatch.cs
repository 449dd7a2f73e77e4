/*
 * Tallies one player's coins, skill uses and kills by listening to static events of the game from
 * its construction on, so it has to exist before the play that it should count. The wins come from
 * the MatchResult instead.
 */
namespace Marchwyn.Tests.Balance;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Environment;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Month;

/// <summary>Counts what a match does to the player's belongings.</summary>
internal sealed class EarningsWatch
{
    private readonly MatchResult result;
    private int coins,
        cardUses,
        lentShots,
        kills;

    public EarningsWatch(MatchResult result)
    {
        this.result = result;
        CollectableGold.OnPlayerPickedUpGold += HandleOnPlayerPickedUpGold;
        ActiveSkill.OnSkillStateChanged += HandleOnSkillStateChanged;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
    }

    /// <summary>
    /// Put together anew at each read, so a read during a match gives the tally so far.
    /// </summary>
    public MatchEarnings Result => new(result.CountWins(), coins, cardUses, lentShots, kills);

    private static int OwnId => Multiplayer.Client.LocalPlayer.Actor;

    /// <summary>
    /// One pickup adds 1, whatever its amount.
    /// </summary>
    private void HandleOnPlayerPickedUpGold(int playerId, int amount, Vector3 origin, bool isPlayerSwarm) =>
        coins += playerId == OwnId ? 1 : 0;

    private void HandleOnSkillStateChanged(ActiveSkillType type, ActiveSkillState state, float coolDown)
    {
        // A use passes through several states; counting just the cooldown keeps the others from
        // adding to it.
        if (state != ActiveSkillState.CoolDown || !SkillCardController.SkillList.Contains(type))
            return;
        bool isLent =
            type == ActiveSkillType.RangeAttack
            && LiveMissionController.Instance.GetCurrentLiveMissionType() == LiveMissionType.ArrowFestival;
        // A RangeAttack outside the ArrowFestival counts as a card use.
        if (isLent)
            lentShots++;
        else
            cardUses++;
    }

    /// <summary>
    /// The player's own death by his own hand is no kill.
    /// </summary>
    private void HandleOnPlayerKilled(int victim, int killer, bool wasPlayer, SwarmController.HitByType hitBy) =>
        kills += killer == OwnId && victim != OwnId ? 1 : 0;
}
