namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>A state machine that plays clips. Reactivating its object restarts it in the first state.</summary>
public sealed class Animator : Component, IAnimated
{
    private readonly HashSet<string> triggers = [];
    private readonly HashSet<string> truths = [];
    private readonly Dictionary<string, ClipPlayer> players = [];
    private ClipPlayer? player;
    private AnimationState? state;

    public AnimationFile Animations { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>False while the object is inactive: triggers set then are lost.</summary>
    public bool IsInitialised => IsRunning && state is not null;

    public bool IsPaused { get; set; }

    /// <summary>Whether the current state's clip has reached its end; never true for a looping clip.</summary>
    public bool IsClipOver => player is null or { IsOver: true };

    public string StateName => state?.Name ?? "";

    /// <summary>Raised with the state's name.</summary>
    public event Action<string>? StateEntered;
    public event Action<string>? StateLeft;

    public void SetTrigger(string name)
    {
        if (IsInitialised)
            triggers.Add(name);
    }

    public void ResetTrigger(string name) => triggers.Remove(name);

    public void SetBool(string name, bool value)
    {
        if (value)
            truths.Add(name);
        else
            truths.Remove(name);
    }

    public bool GetBool(string name) => truths.Contains(name);

    /// <summary>Enters a state immediately and plays it from the start.</summary>
    public void Play(string name)
    {
        if (Animations.TryFindState(name, out var next))
            Enter(next);
        else
            Log.Warning($"{this}: there is no state '{name}'");
    }

    protected internal override void Enabled()
    {
        triggers.Clear();
        Object.World.Animations.Add(this);
        state = null;
        if (Animations.States.Count > 0)
            Enter(Animations.States[0]);
    }

    protected internal override void Disabled()
    {
        Object.World.Animations.Remove(this);
        state = null;
    }

    void IAnimated.Advance(float seconds)
    {
        if (state is null || IsPaused)
            return;
        // several transitions may fire in one frame; the bound stops endless cycles
        for (int i = 0; i < Animations.States.Count && state is not null && FindChange() is { } change; i++)
        {
            if (change.On is { } trigger)
                triggers.Remove(trigger);
            Play(change.To);
        }
        // a state event handler may have deactivated the object
        if (state is { } present)
            player?.Advance(seconds * Speed * present.Speed);
    }

    private StateChange? FindChange()
    {
        foreach (var change in Animations.Changes)
            if (IsDue(change))
                return change;
        return null;
    }

    private bool IsDue(StateChange change) =>
        (change.From is null ? change.To != StateName || change.On is not null : change.From == StateName)
        && (change.On is null || triggers.Contains(change.On))
        && (
            change.When is null
            || (change.When[0] == '!' ? !truths.Contains(change.When[1..]) : truths.Contains(change.When))
        )
        && (!change.IsAfterClip || IsClipOver);

    private void Enter(AnimationState next)
    {
        if (state is { } last)
            Guard.Raise(this, StateLeft, last.Name);
        state = next;
        player = next.Clip is { } clip ? PlayerOf(clip) : null;
        player?.Restart();
        Guard.Raise(this, StateEntered, next.Name);
    }

    private ClipPlayer? PlayerOf(string name)
    {
        if (players.TryGetValue(name, out var known))
            return known;
        if (Animations.FindClip(name) is not { } clip)
        {
            Log.WarnOnce($"{this}: there is no clip '{name}'");
            return null;
        }
        return players[name] = new ClipPlayer(clip, Object);
    }
}
