namespace Marchwyn.Engine.Runtime;

/// <summary>The current world's clocks.</summary>
public static class Time
{
    private static Clock Clock => World.Current.Clock;

    /// <summary>Seconds of game time; inside a fixed step, the fixed time.</summary>
    public static float Now => (float)ExactNow;
    public static double ExactNow => Clock.InsideStep ? Clock.FixedTime : Clock.GameTime;

    /// <summary>
    /// <see cref="Now"/> for endless movements, such as waves. A float gets coarser as it grows: after three days, Now
    /// advances in visible jerks. This one begins again after 14 hours, a multiple of most periods.
    /// </summary>
    public static float Cyclic => (float)(ExactNow % 50400);

    /// <summary>Seconds since the last frame; inside a fixed step, the step's length.</summary>
    public static float Delta => Clock.InsideStep ? Step : Clock.FrameDelta;

    /// <summary>
    /// The time this many seconds from now. It is rounded so that equal due times compare equal despite floating-point
    /// error, and keep their order.
    /// </summary>
    internal static double After(double seconds) => Math.Round(ExactNow + seconds, 5);

    internal static bool IsDue(double time) => time <= ExactNow + Clock.Tolerance;

    public static float FixedNow => (float)Clock.FixedTime;
    public const float Step = (float)Clock.Step;
    public static int FrameCount => Clock.FrameCount;

    /// <summary>Seconds since the start, ignoring the time scale; stops while the app is paused.</summary>
    public static float Real => (float)ExactReal;
    public static double ExactReal => Clock.RealTime;
    public static float RealDelta => Clock.RealDelta;

    /// <summary>The interpolation factor between the last two fixed steps, 0 to 1.</summary>
    public static float StepFraction => Clock.StepFraction;

    /// <summary>1 = normal speed, 0 = frozen.</summary>
    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = Math.Max(0, value);
    }
}
