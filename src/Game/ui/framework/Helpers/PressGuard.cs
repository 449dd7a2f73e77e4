namespace Marchwyn.UI;

/// <summary>Lets the first of two quick presses through, so that a double click pays once.</summary>
internal sealed class PressGuard(float seconds)
{
    private double blockedUntil;

    /// <summary>Also for a control that has just appeared under a pointer that is still tapping.</summary>
    public void Block() => blockedUntil = Time.ExactReal + seconds;

    public bool TryPress()
    {
        if (Time.ExactReal < blockedUntil)
            return false;
        Block();
        return true;
    }
}
