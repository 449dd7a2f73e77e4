namespace Marchwyn.AI;

/// <summary>The bombs that an army has dropped nearby, so that it doesn't walk into them.</summary>
internal sealed class OwnBombs
{
    /// <summary>From a bomb's centre to the army's rim: somebody else may set it off.</summary>
    private static float SafeDistance => Balancing.Instance.PowerUpBombDamageImpactRadius;

    private readonly List<ContactShape> shapes = [];
    private readonly List<Vector3> bombs = [];
    private float radius;

    public void Find(SwarmGroupController army, float range)
    {
        radius = army.GetWholeSwarmGroupRadius();
        shapes.Clear();
        Contacts.FindInCircle(army.GetGroupCenter(), range + radius, Layers.Of("RangeAttackTarget"), shapes);
        bombs.Clear();
        foreach (var shape in shapes)
        {
            if (shape.Get<BombTrigger>()?.Bomb.IsDroppedBy(army) == true)
                bombs.Add(shape.Object.Position);
        }
    }

    /// <summary>How far the army can walk from the position along the heading, up to the maximum.</summary>
    public float GetFreeDistance(Vector3 position, Vector3 heading, float maxDistance)
    {
        foreach (var bomb in bombs)
            maxDistance = Math.Min(
                maxDistance,
                NavigationMap.DistanceToCircle(bomb - position, heading, radius + SafeDistance)
            );
        return Math.Max(0, maxDistance);
    }
}
