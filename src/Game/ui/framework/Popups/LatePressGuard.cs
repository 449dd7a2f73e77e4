namespace Marchwyn.UI;

/// <summary>
/// Keeps clicks and the Escape key from a popup that has just opened, and from what lies beneath one that has closed by
/// itself. They were meant for what was there before, because nobody reacts that fast.
/// </summary>
internal static class LatePressGuard
{
    /// <summary>Who has moved the pointer farther, in reference pixels, has aimed at what is there now.</summary>
    public const float AimRadius = 200;

    private const float OpenSeconds = 0.4f;

    /// <summary>Who moves to a button that vanishes needs longer to stop.</summary>
    private const float CloseSeconds = 0.6f;

    /// <summary>The server may have to answer a click before a form closes.</summary>
    private const float AnswerSeconds = 1;

    /// <summary>Who closes one of several rewards clicks on, and must not wait for each.</summary>
    private const float NextPopupSeconds = 0.5f;

    private static double backKeyTime = double.NegativeInfinity;
    private static double nextExpectedUntil;

    /// <summary>The player has just closed a popup, so the next is no surprise to him.</summary>
    public static bool IsPopupExpected => Time.ExactReal < nextExpectedUntil;

    /// <summary>What opens or closes now is the player's doing.</summary>
    public static bool HasPlayerActed =>
        Time.ExactReal - Math.Max(World.Current.Widgets.ClickTime, backKeyTime) <= AnswerSeconds;

    public static void HandleOpened() => World.Current.Widgets.IgnorePresses(OpenSeconds, AimRadius);

    public static void HandleClosed(float radius = float.PositiveInfinity)
    {
        if (HasPlayerActed)
            nextExpectedUntil = Time.ExactReal + NextPopupSeconds;
        else
            World.Current.Widgets.IgnorePresses(CloseSeconds, radius);
    }

    /// <summary>Whether to answer the Escape key, which went down at this time.</summary>
    public static bool TryGoBack(double pressTime)
    {
        if (!HasPlayerActed && World.Current.Widgets.IsBeforeReaction(pressTime))
            return false;
        backKeyTime = Time.ExactReal;
        return true;
    }
}
