namespace Marchwyn.Engine.Runtime;

/// <summary>The clocks as game code reads them.</summary>
public static class Time
{
    private static Clock Clock => World.Current.Clock;

    /// <summary>Seconds of game time; inside a fixed step, the fixed time.</summary>
    public static float Now => (float)ExactNow;
    public static double ExactNow => Clock.InsideStep ? Clock.FixedTime : Clock.GameTime;

    /// <summary>Seconds since the last frame; inside a fixed step, the step's length.</summary>
    public static float Delta => Clock.InsideStep ? Step : Clock.FrameDelta;

    /// <summary>
    /// The moment so many seconds from now. It is rounded: as floats, 0.1 + 0.2 is not quite 0.3, and what is due at
    /// the same moment has an order.
    /// </summary>
    internal static double After(double seconds) => Math.Round(ExactNow + seconds, 5);

    internal static bool HasCome(double moment) => moment <= ExactNow + Clock.Slack;

    public static float FixedNow => (float)Clock.FixedTime;
    public const float Step = (float)Clock.Step;
    public static int FrameCount => Clock.FrameCount;

    /// <summary>Seconds since the start, whatever the time scale; stands still while the app is paused.</summary>
    public static float Real => (float)ExactReal;
    public static double ExactReal => Clock.RealTime;
    public static float RealDelta => Clock.RealDelta;

    /// <summary>Where between its last two places a thing that moves in the fixed step is drawn.</summary>
    public static float StepShare => Clock.StepShare;

    /// <summary>1 = normal, 0 = everything stands.</summary>
    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = Math.Max(0, value);
    }
}
