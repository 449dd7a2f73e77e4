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

    internal Kind Type { get; private init; }
    internal float Time { get; private init; }
    internal object? Subject { get; private init; }

    public static Wait NextFrame => default;
    public static Wait EndOfFrame => new() { Type = Kind.EndOfFrame };

    [PublicAPI]
    public static Wait FixedStep => new() { Type = Kind.FixedStep };

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new() { Type = Kind.Seconds, Time = seconds };

    /// <summary>
    /// Until the condition is true. It is tested from the next frame on, at the given interval (0 = each frame).
    /// </summary>
    public static Wait Until(Func<bool> condition, float intervalSeconds = 0) =>
        new()
        {
            Type = Kind.Condition,
            Subject = condition,
            Time = intervalSeconds,
        };

    public static Wait For(IWaitable operation) => new() { Type = Kind.Finish, Subject = operation };

    public static implicit operator Wait(Routine routine) => For(routine);
}
