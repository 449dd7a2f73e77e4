namespace Marchwyn.Engine.Particles;

using Marchwyn.Engine.Objects;

public sealed partial class ParticleSystem
{
    private ParticleSystem? above;
    private bool hasToldDone;

    /// <summary>False stops spawning in this system and its descendants; live particles play out.</summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; set; }

    /// <summary>Raised once when the last particle has died, child systems included.</summary>
    public event Action? Done;

    /// <summary>Whether any particles are alive or still to be spawned, child systems included.</summary>
    public bool IsAlive => IsBusy || IsAnyBusyBelow(Object);

    private bool IsBusy => alive > 0 || (IsPlaying && MayEmit && (IsLooping || elapsed <= Delay + Seconds));

    private bool MayEmit => IsEmitting && (above is null || above.MayEmit);

    /// <summary>Restarts this system and its descendants.</summary>
    public void Play()
    {
        PlayAlone();
        ForAllBelow(Object, static system => system.PlayAlone());
    }

    /// <summary>Stops immediately and removes all particles.</summary>
    public void Stop(bool childrenToo = true)
    {
        StopAlone();
        if (childrenToo)
            ForAllBelow(Object, static system => system.StopAlone());
    }

    protected internal override void Enabled()
    {
        above = Object.Parent?.GetInParents<ParticleSystem>();
        Object.World.Animations.Add(this);
        if (!IsSilentAtStart)
            PlayAlone();
    }

    protected internal override void Disabled()
    {
        Object.World.Animations.Remove(this);
        StopAlone();
    }

    private static bool IsAnyBusyBelow(SceneObject thing)
    {
        for (int i = 0; i < thing.ChildCount; i++)
            if (
                thing.Child(i) is { IsSelfActive: true } child
                && (child.Get<ParticleSystem>() is { IsBusy: true } || IsAnyBusyBelow(child))
            )
                return true;
        return false;
    }

    private static void ForAllBelow(SceneObject thing, Action<ParticleSystem> action)
    {
        for (int i = 0; i < thing.ChildCount; i++)
            if (thing.Child(i) is { IsSelfActive: true } child)
            {
                if (child.Get<ParticleSystem>() is { } system)
                    action(system);
                ForAllBelow(child, action);
            }
    }

    private void PlayAlone()
    {
        IsPlaying = true;
        hasToldDone = false;
        elapsed = 0;
        owed = 0;
        alive = 0;
        origin = Object.Position;
        reach = LongestReach();
    }

    private void StopAlone()
    {
        IsPlaying = false;
        alive = 0;
    }

    private void TellWhenDone()
    {
        if (hasToldDone || Done is null || IsAlive)
            return;
        hasToldDone = true;
        Guard.Raise(this, Done);
    }
}
