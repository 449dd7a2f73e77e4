namespace Marchwyn.AI;

/// <summary>
/// Turns a wish into a way that can be walked: around rocks, along the shore, and past whoever is stronger. The army's own
/// heading counts too, so that it doesn't waver between two ways that are as good.
/// </summary>
public sealed class ActionFindFreeWay : ArmyAction
{
    private const int Headings = 24;
    private const float FromShore = 3;

    /// <summary>Armies slip past rocks: only this share of their radius has to fit.</summary>
    private const float Grazing = 0.5f;

    // what counts how much, against one for the wish itself
    private const float RoomCounts = 1.5f, OwnHeadingCounts = 0.25f, DangerCounts = 3;

    private static readonly Vector2[] Turns = [.. Enumerable.Range(0, Headings).Select(static i => MathF.SinCos(MathF.Tau * i / Headings)).Select(static turn => new Vector2(turn.Cos, turn.Sin))];

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedVector3 Way { get; set; } = new();

    /// <summary>How far it looks for rocks and shores.</summary>
    public float LookAhead { get; set; } = 30;

    protected override bool Act(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        var wish = MovementTargetPoint.Value - place;
        float reach = Math.Min(LookAhead, wish.Length());
        if (reach == 0)
            return false;
        wish = Vector3.Normalize(wish);
        var enemies = army.AiVision.OrNull()?.GetAllDangerousEnemySwarms(AiVisualDistance.Alert);
        float best = float.NegativeInfinity;
        foreach (var turn in Turns)
        {
            var heading = new Vector3(wish.X * turn.X - wish.Z * turn.Y, 0, wish.X * turn.Y + wish.Z * turn.X);
            float room = RoomAhead(place, heading, reach, army.GetWholeSwarmGroupRadius());
            float worth = turn.X + room / reach * RoomCounts + Vector3.Dot(heading, army.GetSwarmDirection()) * OwnHeadingCounts;
            if (enemies is not null)
                worth -= DangerAt(place + heading * room, army, enemies) * DangerCounts;
            if (worth <= best)
                continue;
            best = worth;
            Way.Value = place + heading * LookAhead;
        }
        return true;
    }

    /// <summary>How far it can walk until something stops it.</summary>
    private static float RoomAhead(Vector3 place, Vector3 heading, float reach, float radius)
    {
        var arena = EnvironmentController.Instance;
        var half = arena.GetEnvironmentDimension() / 2 - new Vector2(FromShore);
        reach = Math.Min(reach, Math.Min(ToShore(place.X, heading.X, half.X), ToShore(place.Z, heading.Z, half.Y)));
        foreach (var thing in arena.GetSceneObstacles())
        {
            if (thing.Get<Obstacle>() is not { } obstacle)
                continue;
            var way = obstacle.GetPosition() - place;
            float ahead = Vector3.Dot(way, heading);
            float wide = obstacle.GetRadius() + radius * Grazing;
            float aside = way.LengthSquared() - ahead * ahead;
            if (ahead > 0 && aside < wide * wide)
                reach = Math.Min(reach, Math.Max(0, ahead - MathF.Sqrt(wide * wide - aside)));
        }
        return reach;
    }

    private static float ToShore(float place, float heading, float half) =>
        heading == 0 ? float.PositiveInfinity : Math.Max(0, (MathF.CopySign(half, heading) - place) / heading);

    /// <summary>How near the stronger ones would be there: 1 for touching one of them.</summary>
    private static float DangerAt(Vector3 place, SwarmGroupController army, List<KnownEnemySwarm> enemies)
    {
        float danger = 0;
        foreach (var enemy in enemies)
        {
            float touching = army.GetWholeSwarmGroupRadius() + enemy.Swarm.GetRadius();
            float distance = Math.Max(touching, Vector3.Distance(enemy.Swarm.GetSwarmPosition(), place));
            danger += touching * touching / (distance * distance);
        }
        return danger;
    }
}
