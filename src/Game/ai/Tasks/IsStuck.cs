namespace Marchwyn.AI;

/// <summary>
/// Whether the army has barely moved for a while. The time counts only while the condition is polled continuously.
/// </summary>
public sealed class IsStuck : ArmyCondition
{
    private const float MaxPollGapSeconds = 0.5f;

    private Vector3 startPosition;
    private float startTime,
        lastPollTime;

    public float Seconds { get; set; } = 0.8f;

    /// <summary>An army that moves farther than this isn't stuck.</summary>
    public float Distance { get; set; } = 3;

    protected override bool IsMet(SwarmGroupController army)
    {
        var position = army.GetGroupCenter();
        bool restartsWindow =
            Time.Now - lastPollTime > MaxPollGapSeconds || Vector3.Distance(position, startPosition) > Distance;
        lastPollTime = Time.Now;
        if (!restartsWindow && Time.Now - startTime < Seconds)
            return false;
        (startPosition, startTime) = (position, Time.Now);
        return !restartsWindow;
    }
}
