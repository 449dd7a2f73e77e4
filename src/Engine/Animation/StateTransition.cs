namespace Marchwyn.Engine.Animation;

/// <summary>A transition between two states; without <see cref="From"/> it applies in any state.</summary>
public sealed class StateTransition
{
    public string? From { get; set; }
    public string To { get; set; }

    /// <summary>The trigger that fires the transition and is consumed by it.</summary>
    public string? On { get; set; }

    /// <summary>The boolean parameter that must be true, or false if prefixed with "!".</summary>
    public string? When { get; set; }

    /// <summary>Fires only after the current clip has finished.</summary>
    public bool IsAfterClip { get; set; }
}
