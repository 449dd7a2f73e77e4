namespace Marchwyn.Engine;

using System.Diagnostics.CodeAnalysis;

/// <summary>The clips and states of one kind of thing, read from a file that all its copies share.</summary>
[ContentFolder("animations")]
public sealed class AnimationFile
{
    public List<Clip> Clips { get; set; } = [];
    public List<AnimationState> States { get; set; } = [];
    public List<StateChange> Changes { get; set; } = [];

    public Clip? FindClip(string name) => Clips.Find(clip => clip.Name == name);

    public bool TryFindState(string name, [NotNullWhen(true)] out AnimationState? state) =>
        (state = States.Find(known => known.Name == name)) is not null;
}
