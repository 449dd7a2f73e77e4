namespace Marchwyn.AI;

/// <summary>
/// Picks a place near another army: whoever roams shall meet somebody. Everybody knows where the others are, by the signs
/// at the rim of his screen.
/// </summary>
public sealed class ActionSetMeetingPoint : ArmyAction
{
    private const int Tries = 6;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    /// <summary>How far from the other army it may lie.</summary>
    public float Spread { get; set; } = 40;

    protected override bool Act(SwarmGroupController army)
    {
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        for (int i = 0; i < Tries; i++)
        {
            var other = armies[RandomNumbers.Shared.Range(0, armies.Count)];
            if (
                other == army
                || !other.Exists()
                || !other.IsAlive()
                || other.GetGroupStrength() > army.GetGroupStrength()
            )
                continue;
            var (sin, cos) = MathF.SinCos(RandomNumbers.Shared.Range(0, MathF.Tau));
            var point = other.GetGroupCenter() + new Vector3(cos, 0, sin) * RandomNumbers.Shared.Range(0, Spread);
            MovementTargetPoint.Value = EnvironmentController.Instance.ClampPointToEnvironment(point);
            return true;
        }
        return false;
    }
}
