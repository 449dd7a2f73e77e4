/*
 * Gathers one army's figures during a match, for one row of the report. The match calls Sample
 * once per simulation step and raises Orders, Kills and Deaths itself from events; Format turns it
 * all into text at the end. Shares of time are therefore counts of samples in which the army was
 * alive.
 */
namespace Marchwyn.Tests.Speed;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Engine.Runtime;
using Marchwyn.SwarmLogic;

/// <summary>The statistics of one bot's army.</summary>
internal sealed class BotStats(SwarmGroupController army)
{
    /// <summary>An army that stays within this radius counts as stuck.</summary>
    private const float StuckRadius = 5;

    /// <summary>
    /// Indexed by the enum's numeric value, so the values of AiStates must run from 0 without gaps.
    /// </summary>
    private readonly int[] stepsByState = new int[Enum.GetValues<AiStates>().Length];
    private readonly Dictionary<string, int> targetCounts = [];
    private SwarmController? lastTarget;
    private Vector3 last,
        stuckCenter,
        stuckAt;
    private float walked,
        stuck,
        longestStuck;

    public SwarmGroupController Army => army;
    public int Orders { get; set; }
    public int Kills { get; set; }
    public int Deaths { get; set; }

    public void Sample()
    {
        if (!army.IsAlive())
        {
            // Time spent dead is not time stuck, so the count begins again after a respawn.
            stuck = 0;
            return;
        }
        var position = army.GetGroupCenter();
        if (Vector3.Distance(position, last) < 5) // a longer jump is a respawn
            walked += Vector3.Distance(position, last);
        last = position;
        stepsByState[(int)army.AiVision!.AiState]++; // bots always have an AiVision
        stuck += Time.Step;
        // The centre stays where the wait began and moves only once the army is more than 5 away.
        // An army that circles within that radius for 12 s thus counts as stuck for 12 s, however
        // far it walks.
        if (Vector3.Distance(position, stuckCenter) > StuckRadius)
            (stuck, stuckCenter) = (0, position);
        if (stuck > longestStuck)
            (longestStuck, stuckAt) = (stuck, position);
        RecordTarget();
    }

    public string Format(float minutes)
    {
        // At least 1, so that an army without samples shows 0% instead of dividing zero by zero.
        float all = Math.Max(1, stepsByState.Sum());
        string hunted = string.Join(
            ", ",
            targetCounts.OrderByDescending(static pair => pair.Value).Select(static pair => $"{pair.Key} {pair.Value}x")
        );
        return $"{army.GetGroupID()}  {army.AiStrength, -8} {army.GetGroupBoidCount(), 8} {Kills, 3} {Deaths, 4}"
            + $"  {walked, 6:0} {Orders / minutes, 10:0}"
            + $" {stepsByState[(int)AiStates.Attack] / all, 7:0%} {stepsByState[(int)AiStates.Flee] / all, 7:0%}"
            + $" {(stepsByState[(int)AiStates.Search] + stepsByState[(int)AiStates.Energy]) / all, 9:0%}"
            + $" {longestStuck, 4:0.0} s at {stuckAt.X, 4:0} {stuckAt.Z, 4:0}; {hunted}";
    }

    private void RecordTarget()
    {
        var target =
            army.AiVision!.AiState == AiStates.Attack // bots always have an AiVision
                ? army.AiVision.MainAiBehaviorTree?.GetVariable<SwarmController>("TargetSwarm")
                : null;
        // Counts changes of target, not steps. Hunting A, A, nobody, then A again gives 2 for A,
        // because a step without a target clears lastTarget.
        if (target is not null && target != lastTarget)
            targetCounts[$"{target.GetGroupId()}"] = targetCounts.GetValueOrDefault($"{target.GetGroupId()}") + 1;
        lastTarget = target;
    }
}
