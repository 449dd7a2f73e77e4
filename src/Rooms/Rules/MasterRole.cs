namespace Marchwyn.Rooms.Rules;

/// <summary>Tracks a room's master, its predecessor during a handover, and whether the master is active.</summary>
internal sealed class MasterRole(TimeProvider time)
{
    /// <summary>The time within which a former master's messages may still be in transit.</summary>
    private static readonly TimeSpan HandoverTime = TimeSpan.FromSeconds(3);

    private int formerActor;
    private bool isFormerTrusted;
    private long assignedAt;
    private long lastActiveAt;

    /// <summary>The master's actor number; 0 in an empty room.</summary>
    public int Actor { get; private set; }

    /// <summary>The master has sent no call or stream for so long.</summary>
    public bool IsSilentFor(TimeSpan duration) => time.GetElapsedTime(lastActiveAt) >= duration;

    /// <param name="keepsFormer">What the former master has already sent still counts as the master's.</param>
    public void Assign(int actor, bool keepsFormer = true)
    {
        (formerActor, isFormerTrusted, Actor) = (Actor, keepsFormer, actor);
        assignedAt = lastActiveAt = time.GetTimestamp();
    }

    public void RecordActivity(int actor)
    {
        if (actor == Actor)
            lastActiveAt = time.GetTimestamp();
    }

    /// <summary>The player may have been the master when it sent its message.</summary>
    public bool IsFormer(int actor) => actor == formerActor && time.GetElapsedTime(assignedAt) < HandoverTime;

    /// <summary>The player is the master, or its message still counts as the master's.</summary>
    public bool HasAuthority(int actor) => actor == Actor || (isFormerTrusted && IsFormer(actor));
}
