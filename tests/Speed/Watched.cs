/*
 * Gathers what one army does during a match and formats it as a line of a table. Look samples the
 * army and has to run once per fixed step, since it adds Time.Step to the stuck time; it ends with
 * NotePrey, which counts the targets. Tell turns the sums into shares and rates, while the orders,
 * kills and deaths are set from outside.
 */
namespace Marchwyn.Tests.Speed;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Engine.Runtime;
using Marchwyn.SwarmLogic;

/// <summary>The statistics of one bot's army.</summary>
internal sealed class Watched(SwarmGroupController army)
{
    /// <summary>An army that stays within this radius counts as stuck.</summary>
    private const float Spot = 5;

    /// <summary>
    /// Indexed by the numeric value of the state, so the values of AiStates must run from 0 without
    /// gaps.
    /// </summary>
    private readonly int[] steps = new int[Enum.GetValues<AiStates>().Length];
    private readonly Dictionary<string, int> prey = [];
    private SwarmController? lastPrey;
    private Vector3 last,
        spot,
        stuckAt;
    private float walked,
        stuck,
        longestStuck;

    public SwarmGroupController Army => army;
    public int Orders { get; set; }
    public int Kills { get; set; }
    public int Deaths { get; set; }

    public void Look()
    {
        if (!army.IsAlive())
        {
            // Time spent dead is neither counted as stuck nor added to the steps, so the shares in
            // Tell refer to living time.
            stuck = 0;
            return;
        }
        var place = army.GetGroupCenter();
        if (Vector3.Distance(place, last) < 5) // a longer jump is a respawn
            walked += Vector3.Distance(place, last);
        last = place;
        steps[(int)army.AiVision!.AiState]++; // bots always have an AiVision
        stuck += Time.Step;
        // The spot moves only when the army leaves its circle: from 0, a walk to 3 keeps the clock
        // running, and one to 6 restarts it there.
        if (Vector3.Distance(place, spot) > Spot)
            (stuck, spot) = (0, place);
        if (stuck > longestStuck)
            (longestStuck, stuckAt) = (stuck, place);
        NotePrey();
    }

    public string Tell(float minutes)
    {
        // A float, so that the shares are not whole-number divisions, and at least 1, so that an
        // army never seen alive gives 0% instead of NaN.
        float all = Math.Max(1, steps.Sum());
        string hunted = string.Join(
            ", ",
            prey.OrderByDescending(static pair => pair.Value).Select(static pair => $"{pair.Key} {pair.Value}x")
        );
        return $"{army.GetGroupID()}  {army.AiStrength, -8} {army.GetGroupBoidCount(), 8} {Kills, 3} {Deaths, 4}  {walked, 6:0} {Orders / minutes, 10:0}"
            + $" {steps[(int)AiStates.Attack] / all, 7:0%} {steps[(int)AiStates.Flee] / all, 7:0%} {(steps[(int)AiStates.Search] + steps[(int)AiStates.Energy]) / all, 9:0%}"
            + $" {longestStuck, 4:0.0} s at {stuckAt.X, 4:0} {stuckAt.Z, 4:0}; {hunted}";
    }

    private void NotePrey()
    {
        var now =
            army.AiVision!.AiState == AiStates.Attack // bots always have an AiVision
                ? army.AiVision.MainAiBehaviorTree?.GetVariable<SwarmController>("TargetSwarm")
                : null;
        // Counts changes of target, not steps: A, A, none, A makes two hunts for A, because
        // lastPrey also takes the null in between.
        if (now is not null && now != lastPrey)
            prey[$"{now.GetGroupId()}"] = prey.GetValueOrDefault($"{now.GetGroupId()}") + 1;
        lastPrey = now;
    }
}
