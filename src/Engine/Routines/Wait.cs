namespace Marchwyn.Engine.Routines;

/// <summary>What a routine yields, to say when it resumes.</summary>
public readonly struct Wait
{
    internal enum Kind
    {
        NextFrame,
        EndOfFrame,
        FixedStep,
        Seconds,
        Condition,
        Finish,
    }

    internal Kind What { get; private init; }
    internal float Time { get; private init; }
    internal object? Subject { get; private init; }

    public static Wait NextFrame => default;
    public static Wait EndOfFrame => new() { What = Kind.EndOfFrame };
    public static Wait FixedStep => new() { What = Kind.FixedStep };

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new() { What = Kind.Seconds, Time = seconds };

    /// <summary>
    /// Until the condition is true. It is tested from the next frame on, at the given interval (0 = each frame).
    /// </summary>
    public static Wait Until(Func<bool> condition, float everySeconds = 0) =>
        new()
        {
            What = Kind.Condition,
            Subject = condition,
            Time = everySeconds,
        };

    public static Wait For(IFinishes work) => new() { What = Kind.Finish, Subject = work };

    public static implicit operator Wait(Routine routine) => For(routine);
}
