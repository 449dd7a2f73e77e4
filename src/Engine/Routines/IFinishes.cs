namespace Marchwyn.Engine.Routines;

/// <summary>Something that others can wait for: a routine, a scene load, a web request, a tween.</summary>
public interface IFinishes
{
    bool IsDone { get; }
}
