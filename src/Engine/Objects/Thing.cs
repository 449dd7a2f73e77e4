namespace Marchwyn.Engine.Objects;

/// <summary>Whatever can be destroyed while others still hold a reference to it.</summary>
public abstract class Thing
{
    internal bool IsGone { get; set; }
}
