namespace Marchwyn.AI;

/// <summary>Picks a place anywhere on the island where the whole army has room.</summary>
public sealed class ActionSetRandomMovePoint : TreeAction
{
    private const int Tries = 10;

    private readonly List<ContactShape> inTheWay = [];

    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected override TreeResult Update()
    {
        var half = EnvironmentController.Instance.GetEnvironmentDimension() / 2;
        for (int i = 0; i < Tries; i++)
        {
            var point = new Vector3(
                RandomNumbers.Shared.Range(-half.X, half.X),
                0,
                RandomNumbers.Shared.Range(-half.Y, half.Y)
            );
            if (!HasRoom(point))
                continue;
            MovementTargetPoint.Value = point;
            return TreeResult.Success;
        }
        return TreeResult.Running;
    }

    private bool HasRoom(Vector3 point)
    {
        if (!SwarmGroupController.Value.Exists())
            return true;
        inTheWay.Clear();
        Contacts.FindInCircle(
            point,
            SwarmGroupController.Value.GetWholeSwarmGroupRadius(),
            Layers.Of("Obstacle"),
            inTheWay
        );
        return inTheWay.Count == 0;
    }
}
