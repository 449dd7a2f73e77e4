namespace Marchwyn.Rooms.Rules;

/// <summary>
/// The clock for what lasts longer than a run, such as a countdown or a season. It follows the calendar, which may be
/// wrong for one start. When that has been set back, nobody can tell whether it was ahead before or is behind now. So no
/// saved start is ever corrected: one that lies before the new date still goes by the calendar, and those that seem to
/// lie ahead go on from the latest time that was read, as do new ones, until the calendar has caught up.
/// </summary>
public sealed class SteadyClock
{
    /// <summary>Two calendars that are right may differ by this much.</summary>
    private static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(1);

    /// <summary>One for a calendar that was ahead and is right now, and one for a later start at which it is behind.</summary>
    private const int MaxSetBacks = 2;

    /// <summary>
    /// How far this clock is ahead of the calendar for starts after a date, which is the one that the calendar was set
    /// back to. The first entry stands for a calendar that is right.
    /// </summary>
    private readonly List<(DateTime Date, TimeSpan Lead)> leads = [(DateTime.MinValue, TimeSpan.Zero)];

    private DateTime latest;

    /// <param name="record">What <see cref="Save"/> has returned; if it is empty or damaged, the clock starts again.</param>
    public SteadyClock(string record = "")
    {
        string[] fields = record.Split(' ');
        long[] seconds = [.. fields.Select(static field => long.TryParse(field, out long value) ? value : -1)];
        if (seconds.Length % 2 == 0 || Array.Exists(seconds, static value => value is < 0 or > uint.MaxValue))
            return;
        latest = DateTime.UnixEpoch.AddSeconds(seconds[0]);
        for (int i = 1; i < seconds.Length; i += 2)
            leads.Add((DateTime.UnixEpoch.AddSeconds(seconds[i]), TimeSpan.FromSeconds(seconds[i + 1])));
    }

    /// <summary>The time to save as a start.</summary>
    /// <param name="calendar">The date and time, as far as it is known.</param>
    public DateTime Read(DateTime calendar)
    {
        int right = leads.FindIndex(entry => calendar + entry.Lead + Tolerance >= latest);
        if (right >= 0)
            leads.RemoveRange(right + 1, leads.Count - right - 1);
        else
        {
            if (leads.Count > MaxSetBacks)
                leads.RemoveAt(MaxSetBacks);
            leads.Add((calendar, latest - calendar));
        }
        return latest = calendar + leads[^1].Lead;
    }

    /// <summary>How far the clock by which a countdown or season with this start runs is ahead of the calendar.</summary>
    public TimeSpan GetLead(DateTime start) => leads.FindLast(entry => start >= entry.Date).Lead;

    public string Save()
    {
        var seconds = leads
            .Skip(1)
            .SelectMany(static entry => (long[])[ToSeconds(entry.Date), (long)entry.Lead.TotalSeconds]);
        return string.Join(' ', seconds.Prepend(ToSeconds(latest)));
    }

    private static long ToSeconds(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;
}
