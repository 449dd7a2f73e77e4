namespace Marchwyn.AI;

/// <summary>
/// Turns a wish into a way that can be walked: around rocks, along the shore, and past whoever is stronger. The army's own
/// heading counts too, so that it doesn't waver between two ways that are as good.
/// </summary>
public sealed class ActionFindFreeWay : ArmyAction
{
    private const int Headings = 24;

    // what counts how much, against one for the wish itself
    private const float RoomCounts = 1.5f,
        OwnHeadingCounts = 0.25f,
        DangerCounts = 3;
    private const float Steepness = 4;

    private static readonly Vector2[] Turns = [.. Enumerable.Range(0, Headings).Select(TurnOf)];

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 Way { get; set; } = new();

    /// <summary>How far it looks for rocks, shores and enemies.</summary>
    public float LookAhead { get; set; } = 30;

    protected override bool Act(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        float radius = army.GetWholeSwarmGroupRadius();
        var map = IslandMap.Current;
        var wish = map.FindNextStop(place, MovementTargetPoint.Value, radius) - place;
        float reach = Math.Min(LookAhead, wish.Length());
        if (reach == 0)
            return false;
        wish = Vector3.Normalize(wish);
        var enemies = army.AiVision.OrNull()?.GetAllDangerousEnemySwarms(AiVisualDistance.Alert);
        float best = float.NegativeInfinity;
        foreach (var turn in Turns)
        {
            var heading = new Vector3(wish.X * turn.X - wish.Z * turn.Y, 0, wish.X * turn.Y + wish.Z * turn.X);
            float room = map.RoomAhead(place, heading, reach, radius);
            float worth =
                turn.X + room / reach * RoomCounts + Vector3.Dot(heading, army.GetSwarmDirection()) * OwnHeadingCounts;
            if (enemies is not null)
                worth -= DangerAt(place + heading * room, radius, enemies) * DangerCounts;
            if (worth <= best)
                continue;
            best = worth;
            Way.Value = place + heading * LookAhead;
        }
        return true;
    }

    /// <summary>How near the stronger ones would be there: 1 for touching one of them, next to nothing from farther off.</summary>
    private static float DangerAt(Vector3 place, float radius, List<KnownEnemySwarm> enemies)
    {
        float danger = 0;
        foreach (var enemy in enemies)
        {
            float touching = radius + enemy.Swarm.GetRadius();
            float distance = Math.Max(touching, Vector3.Distance(enemy.Swarm.GetSwarmPosition(), place));
            danger += MathF.Pow(touching / distance, Steepness);
        }
        return danger;
    }

    private static Vector2 TurnOf(int number)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * number / Headings);
        return new Vector2(cos, sin);
    }
}
