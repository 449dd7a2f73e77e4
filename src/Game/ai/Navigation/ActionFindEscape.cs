namespace Marchwyn.AI;

/// <summary>
/// Looks for a way on which nobody stronger gets near, with one turn in it: that leads out of corners and past slow giants.
/// The cleverer the bot, the farther it thinks ahead; the others find themselves at the shore.
/// </summary>
public sealed class ActionFindEscape : ArmyAction
{
    private const int Headings = 16,
        StepsPerLeg = 4;

    /// <summary>Who is farther off than this can do what he wants.</summary>
    private const float Safe = 40;

    // what counts how much, against a unit of distance on the worst part of the way
    private const float EndCounts = 0.4f,
        GroundCounts = 0.15f,
        OwnHeadingCounts = 4;

    /// <summary>Whoever heads for the army within this angle is after it; the others walk on, more or less.</summary>
    private const float HuntersView = 60,
        MoreOrLess = 0.3f;

    private static readonly Vector3[] Ways = [.. Enumerable.Range(0, Headings).Select(WayOf)];

    private readonly List<Threat> threats = [];
    private float radius,
        leg;

    public SharedVector3 Way { get; set; } = new();

    /// <summary>How far ahead the dullest bot thinks, and the cleverest.</summary>
    public Vector2 Foresight { get; set; } = new(15, 120);

    protected override bool Act(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } eyes)
            return false;
        radius = army.GetWholeSwarmGroupRadius();
        leg = float.Lerp(Foresight.X, Foresight.Y, eyes.BotDifficulty.SkillSet.Smartness) / 2;
        NoteThreats(army, eyes.GetAllDangerousEnemySwarms(AiVisualDistance.Alert));
        if (threats.Count == 0)
            return false;
        var (place, heading) = (army.GetGroupCenter(), army.GetSwarmDirection());
        float best = float.NegativeInfinity;
        foreach (var way in Ways)
        {
            float worth = Try(place, way) + Vector3.Dot(way, heading) * OwnHeadingCounts;
            if (worth <= best)
                continue;
            best = worth;
            Way.Value = place + way * leg;
        }
        return true;
    }

    private void NoteThreats(SwarmGroupController army, List<KnownEnemySwarm> enemies)
    {
        threats.Clear();
        foreach (var known in enemies)
        {
            var enemy = known.Swarm;
            float pace = SpeedOf(enemy.GetSwarmStrength()) / SpeedOf(army.GetGroupStrength());
            bool isHunter = AiVision.IsEnemyFacingMe(army, enemy, HuntersView);
            var drift = isHunter || enemy.SwarmAtTarget ? Vector3.Zero : enemy.GetSwarmDirection() * pace;
            threats.Add(
                new Threat(
                    enemy.GetSwarmPosition(),
                    drift,
                    isHunter ? pace : pace * MoreOrLess,
                    radius + enemy.GetRadius()
                )
            );
        }
    }

    /// <summary>The best that can come of it when the army first runs there.</summary>
    private float Try(Vector3 place, Vector3 way)
    {
        float nearest = Walk(place, way, 0, out var corner);
        float best = float.NegativeInfinity;
        foreach (var next in Ways)
        {
            float worth =
                Math.Min(nearest, Walk(corner, next, leg, out var end))
                + Distance(end, 2 * leg) * EndCounts
                + (Vector3.Distance(place, corner) + Vector3.Distance(corner, end)) * GroundCounts;
            best = Math.Max(best, worth);
        }
        return best;
    }

    /// <summary>How near somebody could come on this leg; the army stops where there is no way on.</summary>
    private float Walk(Vector3 from, Vector3 way, float walked, out Vector3 end)
    {
        float room = IslandMap.Current.RoomAhead(from, way, leg, radius);
        float nearest = Safe;
        for (int step = 1; step <= StepsPerLeg; step++)
        {
            float far = leg * step / StepsPerLeg;
            nearest = Math.Min(nearest, Distance(from + way * Math.Min(far, room), walked + far));
        }
        end = from + way * room;
        return nearest;
    }

    /// <summary>Between the army there and the first who could be at it, once it has walked so far.</summary>
    private float Distance(Vector3 place, float walked)
    {
        float least = Safe;
        foreach (var threat in threats)
            least = Math.Min(
                least,
                Vector3.Distance(threat.Place + threat.Drift * walked, place) - threat.Touching - threat.Pace * walked
            );
        return least;
    }

    private static float SpeedOf(int level) => Balancing.Instance.SwarmSpeedDependingOnSwarmStrength[level];

    private static Vector3 WayOf(int number)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * number / Headings);
        return new Vector3(cos, 0, sin);
    }

    /// <summary>Someone stronger: while the army walks one unit, he drifts and may come nearer by his pace.</summary>
    private readonly record struct Threat(Vector3 Place, Vector3 Drift, float Pace, float Touching);
}
