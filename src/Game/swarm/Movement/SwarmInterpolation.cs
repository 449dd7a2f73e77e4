namespace Marchwyn.SwarmLogic;

/// <summary>
/// Where a swarm is drawn: between its last two fixed steps. A push or a correction from its owner can move the
/// simulated position far in one step; that part becomes an offset which decays within a moment.
/// </summary>
internal sealed class SwarmInterpolation
{
    /// <summary>Steps up to this many times the walked length are drawn as they are.</summary>
    private const float StepTolerance = 1.5f;
    private const float MinStepLength = 0.4f;

    private const float ErrorDecayRate = 7;
    private const float MaxSmoothedError = 15;

    private Vector3 step;

    /// <summary>From the simulated to the drawn position.</summary>
    public Vector3 Error { get; private set; }

    /// <summary>The swarm should jump rather than slide that far.</summary>
    public bool IsErrorTooLarge => Error.Length() > MaxSmoothedError;

    /// <summary>The drawn velocity on the ground in the last step, in units a second.</summary>
    public Vector2 Velocity => Helpers.Vector3ToVector2(step) / Time.Step;

    public Vector3 GetDrawnPosition(Vector3 position) => position - step * (1 - Time.StepFraction) + Error;

    public void RecordStep(Vector3 displacement, float walkedLength, bool isStuck)
    {
        step = displacement;
        // a swarm that is pressed against something jitters, which is smoothed away entirely
        float maxLength = isStuck ? 0 : Math.Max(walkedLength, MinStepLength) * StepTolerance;
        float length = step.Length();
        if (length <= maxLength)
            return;
        var excess = step * (1 - maxLength / length);
        step -= excess;
        Error -= excess;
    }

    /// <summary>The simulated position was moved by this offset outside a step.</summary>
    public void RecordCorrection(Vector3 offset) => Error -= offset;

    public void DecayError(float seconds) => Error *= MathF.Exp(-ErrorDecayRate * seconds);

    public void ClearError() => Error = Vector3.Zero;

    public void Reset() => Error = step = Vector3.Zero;
}
