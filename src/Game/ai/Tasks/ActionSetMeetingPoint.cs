namespace Marchwyn.AI;

/// <summary>
/// Picks a point near another army that is no stronger, so that roaming bots meet opponents. Players get the same
/// information from the off-screen indicators.
/// </summary>
public sealed class ActionSetMeetingPoint : ArmyAction
{
    private const int MaxAttempts = 6;

    public SharedVector3 MovementTargetPoint { get; set; } = new();

    /// <summary>The maximum distance from the other army.</summary>
    public float Spread { get; set; } = 40;

    /// <summary>Also goes near armies that are stronger.</summary>
    public bool IsReckless { get; set; }

    protected override bool Execute(SwarmGroupController army)
    {
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        for (int i = 0; i < MaxAttempts; i++)
        {
            var other = armies[RandomNumbers.Shared.Range(0, armies.Count)];
            if (
                other == army
                || !other.Exists()
                || !other.IsAlive()
                || (!IsReckless && other.GetGroupStrength() > army.GetGroupStrength())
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
