namespace Marchwyn.Core;

/// <summary>General helpers, one file per topic.</summary>
public static partial class Helpers
{
    public static DateTime TimeFromUnixTimestamp(int seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static int UnixTimestampFromDateTime(DateTime time) =>
        unchecked((int)((time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond));

    /// <summary>Reads a time that was saved as the text of its binary form; null if the text is empty or damaged.</summary>
    public static DateTime? ParseBinaryTime(string text)
    {
        try
        {
            return long.TryParse(text, out long binary) ? DateTime.FromBinary(binary) : null;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public static bool IsAtLeastXMinutesLater(DateTime older, DateTime newer, int minutesToPass) =>
        (newer - older).TotalMinutes >= minutesToPass;

    [PublicAPI]
    public static bool IsAtLeastXHoursLater(DateTime older, DateTime newer, int hoursToPass) =>
        (newer - older).TotalHours >= hoursToPass;

    /// <summary>Compares calendar dates: a minute after midnight counts as the next day.</summary>
    [PublicAPI]
    public static bool IsAtLeastOneDayLater(DateTime olderDate, DateTime newerDate) => newerDate.Date > olderDate.Date;

    /// <summary>At least a day later, or at least two days earlier: then the clock was set back.</summary>
    public static bool IsTheNextDayOrLater(DateTime toBeVerified, DateTime referenceDate) =>
        (toBeVerified - referenceDate).TotalHours is >= 24 or <= -48;

    [PublicAPI]
    public static bool DateInTimeFrame(DateTime date, DateTime timeframeStart, DateTime timeframeEnd) =>
        timeframeStart <= date && date <= timeframeEnd;
}
