namespace Marchwyn.Engine.Runtime;

/// <summary>The clocks of the running game, in seconds. Game time is scaled, real time is not.</summary>
public sealed class Clock
{
    /// <summary>
    /// The fixed step. It doesn't depend on the quality setting, because some objects move a fixed distance per step.
    /// </summary>
    public const double Step = 0.04;

    /// <summary>The allowance for accumulated rounding errors; waits end this much early.</summary>
    public const double Tolerance = 1e-5;

    /// <summary>The shortest delay that is not immediately due.</summary>
    public const double MinDelay = 2 * Tolerance;

    /// <summary>Caps the frame time after a stall, so that the game doesn't race to catch up.</summary>
    private const double MaxFrameSeconds = 5 * Step;

    internal double GameTime { get; private set; }
    internal double FixedTime { get; private set; }
    internal double RealTime { get; private set; }
    internal float FrameDelta { get; private set; }
    internal float RealDelta { get; private set; }
    internal int FrameCount { get; private set; }
    internal float Scale { get; set; } = 1;
    internal bool InsideStep { get; private set; }

    /// <summary>The interpolation factor between the last two fixed steps, 0 to 1.</summary>
    internal float StepFraction => (float)Math.Clamp((GameTime - FixedTime) / Step, 0, 1);

    internal void BeginFrame(double realSeconds)
    {
        RealTime += realSeconds;
        RealDelta = (float)realSeconds;
        double delta = Math.Min(realSeconds, MaxFrameSeconds) * Scale;
        FrameDelta = (float)delta;
        GameTime += delta;
        FrameCount++;
    }

    /// <summary>Begins a fixed step when one is due.</summary>
    internal bool TryBeginStep()
    {
        if (GameTime - FixedTime < Step - Tolerance)
            return false;
        FixedTime += Step;
        InsideStep = true;
        return true;
    }

    internal void EndStep() => InsideStep = false;
}
