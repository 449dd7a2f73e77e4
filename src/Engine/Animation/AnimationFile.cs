namespace Marchwyn.Engine.Animation;

using System.Diagnostics.CodeAnalysis;
using Marchwyn.Engine.Content;

/// <summary>The clips, states and transitions of one animation file, shared by all animators that use it.</summary>
[ContentFolder("animations")]
public sealed class AnimationFile : IChecked
{
    public List<Clip> Clips { get; set; } = [];
    public List<AnimationState> States { get; set; } = [];
    public List<StateChange> Changes { get; set; } = [];

    public Clip? FindClip(string name) => Clips.Find(clip => clip.Name == name);

    public bool TryFindState(string name, [NotNullWhen(true)] out AnimationState? state) =>
        (state = States.Find(known => known.Name == name)) is not null;

    (object, string)? IChecked.FindMistake()
    {
        foreach (var track in Clips.SelectMany(static clip => clip.Tracks))
            if (ClipValue.FindMistake(track) is { } mistake)
                return mistake;
        foreach (var state in States)
            if (state.Clip is { } clip && FindClip(clip) is null)
                return (
                    state,
                    $"there is no clip '{clip}', expected a name such as {Spelling.Closest(clip, Clips.Select(static known => known.Name))}"
                );
        foreach (var change in Changes)
        foreach (string? name in (string?[])[change.From, change.To])
            if (name is not null && !TryFindState(name, out _))
                return (
                    change,
                    $"there is no state '{name}', expected a name such as {Spelling.Closest(name, States.Select(static known => known.Name))}"
                );
        return null;
    }
}
