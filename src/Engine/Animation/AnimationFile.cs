/*
 * Holds the data of a state machine and looks up its clips and states by name. Validation checks
 * the tracks first, then the clip of each state, then both ends of each transition, and stops at
 * the first error, returned with the object it belongs to.
 */
namespace Marchwyn.Engine.Animation;

using System.Diagnostics.CodeAnalysis;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>The clips, states and transitions of one animation file, shared by all animators that use it.</summary>
[ContentFolder("animations")]
public sealed class AnimationFile : IValidatable
{
    public List<Clip> Clips { get; set; } = [];
    public List<AnimationState> States { get; set; } = [];
    public List<StateTransition> Transitions { get; set; } = [];

    private IEnumerable<string> ClipNames => Clips.Select(static clip => clip.Name);
    private IEnumerable<string> StateNames => States.Select(static state => state.Name);

    public Clip? FindClip(string name) => Clips.Find(name, static (clip, name) => clip.Name == name);

    /// <summary>
    /// The assignment fills the out value and the null test on it gives the result, so a true
    /// result guarantees a state.
    /// </summary>
    public bool TryFindState(string name, [NotNullWhen(true)] out AnimationState? state) =>
        (state = States.Find(name, static (state, name) => state.Name == name)) is not null;

    (object, string)? IValidatable.FindError()
    {
        foreach (var track in Clips.SelectMany(static clip => clip.Tracks))
            if (TrackBinding.FindError(track) is { } error)
                return error;
        foreach (var state in States)
            if (state.Clip is { } clip && FindClip(clip) is null)
                return (state, $"there is no clip '{clip}', {NameSuggestions.Expected(clip, ClipNames)}");
        // A null From stands for any state, so null names are skipped instead of being looked up.
        foreach (var transition in Transitions)
        foreach (string? name in (string?[])[transition.From, transition.To])
            if (name is not null && !TryFindState(name, out _))
                return (transition, $"there is no state '{name}', {NameSuggestions.Expected(name, StateNames)}");
        return null;
    }
}
