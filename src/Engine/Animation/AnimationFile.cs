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

/// <summary>Moves, tints and switches parts of an object by key poses, and calls methods at key times.</summary>
public sealed class Clip
{
    public string Name { get; set; }
    public float Seconds { get; set; } = 1;
    public bool IsLooping { get; set; }
    public List<ClipTrack> Tracks { get; set; } = [];
    public List<ClipCall> Calls { get; set; } = [];
}

/// <summary>One value of one part: <c>position</c>, <c>rotation</c>, <c>scale</c>, <c>active</c> or <c>Component.Member</c>.</summary>
public sealed class ClipTrack
{
    /// <summary>The way from the animated object to the part; empty for the object itself.</summary>
    public string Part { get; set; } = "";

    public string What { get; set; }
    public List<ClipKey> Keys { get; set; } = [];
}

public sealed class ClipKey
{
    public float At { get; set; }

    /// <summary>A number, three numbers, a colour, true or false, or a sprite's name, as the track's value wants it.</summary>
    public string Value { get; set; }

    /// <summary>How the value comes to this key from the one before.</summary>
    public Ease Ease { get; set; } = Ease.InOutSine;
}

public sealed class ClipCall
{
    public float At { get; set; }
    public string Method { get; set; }
    public string? Argument { get; set; }
}

public sealed class AnimationState
{
    public string Name { get; set; }

    /// <summary>The clip that plays in this state; none stands still.</summary>
    public string? Clip { get; set; }

    public float Speed { get; set; } = 1;
}

/// <summary>A way from one state to another; empty <see cref="From"/> means from any.</summary>
public sealed class StateChange
{
    public string? From { get; set; }
    public string To { get; set; }

    /// <summary>The trigger that starts it, used up by it.</summary>
    public string? On { get; set; }

    /// <summary>The boolean that must hold, or, with a leading "!", must not.</summary>
    public string? When { get; set; }

    /// <summary>Only once the present clip has run to its end.</summary>
    public bool IsAfterClip { get; set; }
}
