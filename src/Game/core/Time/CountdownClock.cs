namespace Marchwyn.Core;

using Marchwyn.Rooms.Rules;

/// <summary>
/// The clock for saved countdowns. It tolerates a device date that is behind for a single start of the game.
/// </summary>
public static class CountdownClock
{
    public const string Key = "CountdownClock";

    private static SteadyClock? clock;

    /// <summary>To save as the start of a countdown.</summary>
    public static DateTime Now => Clock.Read(Calendar);

    private static SteadyClock Clock => clock ??= new();
    private static DateTime Calendar => TimeController.GetServerOrLocalUtcTime();

    /// <summary>How far the clock of a countdown with this start is ahead of the current date.</summary>
    public static TimeSpan GetLead(DateTime start)
    {
        // the start was read from this clock once, even if the clock's own record is lost
        if (start > Now)
            Clock.Read(start);
        Clock.Read(Calendar);
        return Clock.GetLead(start);
    }

    /// <summary>What is left of a countdown: never more than it lasts, and negative after its end.</summary>
    public static TimeSpan GetTimeLeft(DateTime start, TimeSpan duration)
    {
        var left = start + duration - Calendar - GetLead(start);
        return left < duration ? left : duration;
    }

    internal static void SaveValues()
    {
        Clock.Read(Calendar);
        Preferences.Set(Key, Clock.Save());
    }

    internal static void LoadValues()
    {
        // earlier versions saved only the time at which the game was left
        int leftAt = Helpers.UnixTimestampFromDateTime(OptionController.Instance.LastUtcAppPauseTime);
        clock = new(Preferences.GetText(Key, $"{leftAt}"));
    }
}
