namespace Marchwyn.AI;

/// <summary>Picks a random point in the arena where the whole army fits.</summary>
public sealed class ActionSetRandomMovePoint : TreeAction
{
    private const int MaxAttempts = 10;

    private readonly List<ContactShape> overlaps = [];

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected override TreeResult Update()
    {
        var halfSize = EnvironmentController.Instance.GetEnvironmentDimension() / 2;
        for (int i = 0; i < MaxAttempts; i++)
        {
            var point = new Vector3(
                RandomNumbers.Shared.Range(-halfSize.X, halfSize.X),
                0,
                RandomNumbers.Shared.Range(-halfSize.Y, halfSize.Y)
            );
            if (!IsClear(point))
                continue;
            MovementTargetPoint.Value = point;
            return TreeResult.Success;
        }
        return TreeResult.Running;
    }

    private bool IsClear(Vector3 point)
    {
        if (!SwarmGroupController.Value.Exists())
            return true;
        overlaps.Clear();
        Contacts.FindInCircle(
            point,
            SwarmGroupController.Value.GetWholeSwarmGroupRadius(),
            Layers.Of("Obstacle"),
            overlaps
        );
        return overlaps.Count == 0;
    }
}
