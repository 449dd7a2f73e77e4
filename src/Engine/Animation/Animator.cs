/*
 * Runs a state machine over the states and transitions of an AnimationFile. Enabling registers it
 * to be advanced and enters the first state; each Advance then takes the transitions that can fire
 * and moves the current clip on. All state changes go through Enter, which raises the events and
 * restarts the clip. Triggers last until they are used, reset or cleared by enabling, while flags
 * keep their values when the object is disabled.
 */
namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>A state machine that plays clips. Reactivating its object restarts it in the first state.</summary>
public sealed class Animator : Component, IAnimated
{
    private readonly HashSet<string> triggers = [];
    private readonly HashSet<string> trueFlags = [];
    /// <summary>
    /// Players are kept by clip name so that a clip's tracks are bound once. States that name the
    /// same clip share a player, which is why Enter restarts it.
    /// </summary>
    private readonly Dictionary<string, ClipPlayer> players = [];
    private ClipPlayer? player;
    private AnimationState? state;

    public AnimationFile Animations { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>False while the object is inactive: triggers set then are lost.</summary>
    public bool IsInitialised => IsRunning && state is not null;

    public bool IsPaused { get; set; }

    /// <summary>Whether the current state's clip has reached its end; never true for a looping clip.</summary>
    public bool IsClipFinished => player is null or { IsFinished: true };

    public string StateName => state?.Name ?? "";

    /// <summary>Raised with the state's name.</summary>
    public event Action<string>? StateEntered;
    public event Action<string>? StateExited;

    public void SetTrigger(string name)
    {
        if (IsInitialised)
            triggers.Add(name);
    }

    public void ResetTrigger(string name) => triggers.Remove(name);

    public void SetBool(string name, bool value)
    {
        if (value)
            trueFlags.Add(name);
        else
            trueFlags.Remove(name);
    }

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
        // With no previous state, Enter raises no StateExited here. If the file has no states,
        // this stays null and Advance does nothing.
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
        for (int i = 0; i < Animations.States.Count && state is not null && FindTransition() is { } transition; i++)
        {
            // The trigger is used up before Play, because a handler that Play runs may set it
            // again, and a later removal would lose that.
            if (transition.On is { } trigger)
                triggers.Remove(trigger);
            Play(transition.To);
        }
        // a state event handler may have deactivated the object
        if (state is { } current)
            player?.Advance(seconds * Speed * current.Speed);
    }

    /// <summary>
    /// The first transition in file order that can fire wins, so their order is their priority.
    /// Advance asks again after each change, at most once per state: with three states, a fourth
    /// change waits for the next frame.
    /// </summary>
    private StateTransition? FindTransition()
    {
        foreach (var transition in Animations.Transitions)
            if (CanFire(transition))
                return transition;
        return null;
    }

    /// <summary>
    /// Source state, trigger, flag and clip end must all agree. A transition from any state needs a
    /// trigger to lead back into the current state; without that rule it would restart the state
    /// every frame. "!armed" holds while armed isn't set, and a flag that was never set counts as
    /// false.
    /// </summary>
    private bool CanFire(StateTransition transition) =>
        (
            transition.From is null
                ? transition.To != StateName || transition.On is not null
                : transition.From == StateName
        )
        && (transition.On is null || triggers.Contains(transition.On))
        && (
            transition.When is null
            || (
                transition.When[0] == '!'
                    ? !trueFlags.Contains(transition.When[1..])
                    : trueFlags.Contains(transition.When)
            )
        )
        && (!transition.IsAfterClip || IsClipFinished);

    private void Enter(AnimationState next)
    {
        if (state is { } previous)
            SafeCall.Raise(this, StateExited, previous.Name);
        // State and player are replaced before the clip restarts, because events at time 0 fire
        // during Restart and may already ask for the state.
        state = next;
        player = next.Clip is { } clip ? GetPlayer(clip) : null;
        player?.Restart();
        SafeCall.Raise(this, StateEntered, next.Name);
    }

    private ClipPlayer? GetPlayer(string name)
    {
        if (players.TryGetValue(name, out var cached))
            return cached;
        if (Animations.FindClip(name) is not { } clip)
        {
            Log.WarnOnce($"{this}: there is no clip '{name}'");
            return null;
        }
        return players[name] = new ClipPlayer(clip, Object);
    }
}
