namespace Marchwyn.Engine.Animation;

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
