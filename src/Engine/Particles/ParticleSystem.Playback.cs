/*
 * Starts and stops a particle effect and reports its end, for this system and those on active
 * descendants of its object. Play and Stop reach the others through ForEachDescendant, whereas
 * Enabled and Disabled affect only this one and its registration for animation. Advance ends with
 * RaiseDoneIfFinished, which turns IsAlive into a single Done event per PlaySelf.
 */
namespace Marchwyn.Engine.Particles;

using Marchwyn.Engine.Objects;

public sealed partial class ParticleSystem
{
    private ParticleSystem? parentSystem;
    private bool hasRaisedDone;

    /// <summary>False stops spawning in this system and its descendants; live particles play out.</summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; set; }

    /// <summary>Raised once when the last particle has died, child systems included.</summary>
    public event Action? Done;

    /// <summary>Whether any particles are alive or still to be spawned, child systems included.</summary>
    public bool IsAlive => IsBusy || IsAnyDescendantBusy(Object);

    /// <summary>
    /// Waiting counts as busy: with Delay = 1 and Seconds = 2, the system is busy until elapsed
    /// passes 3, even without particles.
    /// </summary>
    private bool IsBusy => liveCount > 0 || (IsPlaying && CanEmit && (IsLooping || elapsed <= Delay + Seconds));

    /// <summary>
    /// Climbs the chain of parent systems, so one that has stopped emitting silences all below it.
    /// </summary>
    private bool CanEmit => IsEmitting && (parentSystem is null || parentSystem.CanEmit);

    /// <summary>Restarts this system and its descendants.</summary>
    public void Play()
    {
        PlaySelf();
        ForEachDescendant(Object, static system => system.PlaySelf());
    }

    /// <summary>Stops immediately and removes all particles.</summary>
    public void Stop(bool includeChildren = true)
    {
        StopSelf();
        if (includeChildren)
            ForEachDescendant(Object, static system => system.StopSelf());
    }

    protected internal override void Enabled()
    {
        // Starts at the parent, so that the system doesn't find itself and make CanEmit recurse
        // forever.
        parentSystem = Object.Parent?.GetInParents<ParticleSystem>();
        Object.World.Animations.Add(this);
        if (!StartsStopped)
            PlaySelf();
    }

    protected internal override void Disabled()
    {
        Object.World.Animations.Remove(this);
        StopSelf();
    }

    private static bool IsAnyDescendantBusy(SceneObject obj)
    {
        for (int i = 0; i < obj.ChildCount; i++)
            if (
                obj.Child(i) is { IsSelfActive: true } child
                && (child.Get<ParticleSystem>() is { IsBusy: true } || IsAnyDescendantBusy(child))
            )
                return true;
        return false;
    }

    /// <summary>
    /// An inactive child is skipped with everything below it, as in IsAnyDescendantBusy.
    /// </summary>
    private static void ForEachDescendant(SceneObject obj, Action<ParticleSystem> action)
    {
        for (int i = 0; i < obj.ChildCount; i++)
            if (obj.Child(i) is { IsSelfActive: true } child)
            {
                if (child.Get<ParticleSystem>() is { } system)
                    action(system);
                ForEachDescendant(child, action);
            }
    }

    private void PlaySelf()
    {
        IsPlaying = true;
        hasRaisedDone = false;
        elapsed = 0;
        emissionRemainder = 0;
        liveCount = 0;
        // The array is kept between plays; resetting liveCount is enough to drop the old
        // particles.
        if (particles.Length == 0)
            particles = new Particle[Math.Min(EstimateCapacity(), MaxParticles)];
        // Without this, the first frame would measure a jump from where the last play ended, and
        // particles could inherit a huge velocity.
        origin = Object.Position;
        boundsRadius = ComputeBoundsRadius();
    }

    private void StopSelf()
    {
        IsPlaying = false;
        liveCount = 0;
    }

    private void RaiseDoneIfFinished()
    {
        if (hasRaisedDone || Done is null || IsAlive)
            return;
        // Set before raising, because a handler may call Play, which clears the flag; setting it
        // afterwards would swallow the next Done.
        hasRaisedDone = true;
        SafeCall.Raise(this, Done);
    }
}
