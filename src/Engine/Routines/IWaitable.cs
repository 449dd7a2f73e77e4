namespace Marchwyn.Engine.Routines;

/// <summary>An operation that a routine can wait for: another routine, a scene load, a web request, a tween.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}
