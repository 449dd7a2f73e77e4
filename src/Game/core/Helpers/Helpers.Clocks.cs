/*
 * Formats seconds, time spans and dates as text for timers and logs. Most methods clear
 * TimeString, append to it and copy the result out with ToString. The private Append methods never
 * clear it, so their caller must do so first. As the builder is shared, only one text can be built
 * at a time, and on one thread.
 */
namespace Marchwyn.Core;

using System.Globalization;
using System.Text;

/// <summary>Time formatting. One string builder is shared, because timers are formatted often.</summary>
public static partial class Helpers
{
    private static readonly StringBuilder TimeString = new(50);

    /// <summary>"05:09", also "100:00".</summary>
    public static string GetBattleTimeStringFromSeconds(int seconds)
    {
        // A negative count shows 00:00. Minutes are not carried into hours: 3725 seconds give
        // 62:05.
        seconds = Math.Max(0, seconds);
        return TimeString.Clear().AppendTwoDigits(seconds / 60).Append(':').AppendTwoDigits(seconds % 60).ToString();
    }

    /// <summary>"02:03:04", from a day on "1:02:03:04".</summary>
    public static string GetTimeStringFromTimeSpan(TimeSpan time)
    {
        TimeString.Clear();
        // The day count is not padded: 26 hours give 1:02:00:00. A negative span skips this and
        // ends as 00:00:00 in AppendClock.
        if (time >= TimeSpan.FromDays(1))
            TimeString.Append(time.Days).Append(':');
        return AppendClock(time).ToString();
    }

    /// <summary>"03:04"; hours aren't shown.</summary>
    public static string GetMinutesAndSecondsStringFromTimeSpan(TimeSpan time) =>
        TimeString.Clear().AppendTwoDigits(time.Minutes).Append(':').AppendTwoDigits(time.Seconds).ToString();

    /// <summary>"02:03:04"; days aren't shown.</summary>
    [PublicAPI]
    public static string GetFullClockTimerFormSpawn(TimeSpan time)
    {
        TimeString.Clear();
        return AppendClock(time).ToString();
    }

    /// <summary>The two largest units, such as "2d 07h", with a separate text size for the unit letters.</summary>
    [PublicAPI]
    public static string GetRichTextTimerFromTimeSpan(TimeSpan time, int textSizeUnits)
    {
        TimeString.Clear();
        // The largest unit that is not zero comes first: 90 minutes fail both tests and give hours
        // and minutes, 1 and 30. Only the second number is padded.
        if (time.Days >= 1)
            AppendUnits(time.Days, "Timer.Days.Short", time.Hours, "Timer.Hours.Cut", textSizeUnits);
        else if (time.TotalHours < 1)
            AppendUnits(time.Minutes, "Timer.Minutes.Cut", time.Seconds, "Timer.Seconds.Cut", textSizeUnits);
        else
            AppendUnits(time.Hours, "Timer.Hours.Cut", time.Minutes, "Timer.Minutes.Cut", textSizeUnits);
        return TimeString.ToString();
    }

    public static string AddLeadingZero(int number, bool multiple) =>
        number > 9
            ? number.ToString(CultureInfo.InvariantCulture)
            : string.Create(CultureInfo.InvariantCulture, $"0{number}");

    /// <summary>
    /// Uses the constant format of TimeSpan: 90 gives 00:01:30, and from a day on a dot follows the
    /// days, so 90000 gives 1.01:00:00.
    /// </summary>
    [PublicAPI]
    public static string GetDurationAsString(int sec) => TimeSpan.FromSeconds(sec).ToString();

    public static string TimeWithMillisecondsFromDateTime(DateTime time) =>
        time.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture);

    /// <summary>
    /// Hours is only the part within a day, 0 to 23, so a caller that wants days must append them
    /// before.
    /// </summary>
    private static StringBuilder AppendClock(TimeSpan time)
    {
        // Otherwise each part of a negative span would carry its own minus sign.
        if (time < TimeSpan.Zero)
            time = TimeSpan.Zero;
        return TimeString
            .AppendTwoDigits(time.Hours)
            .Append(':')
            .AppendTwoDigits(time.Minutes)
            .Append(':')
            .AppendTwoDigits(time.Seconds);
    }

    private static void AppendUnits(int first, string firstUnit, int second, string secondUnit, int size)
    {
        AppendUnit(first.ToString(CultureInfo.InvariantCulture), firstUnit, size);
        TimeString.Append(' ');
        AppendUnit(AddLeadingZero(second, false), secondUnit, size);
    }

    /// <summary>
    /// GetLocalizedString runs while the text is half built, so it must not use TimeString itself.
    /// </summary>
    private static void AppendUnit(string number, string unit, int size) =>
        TimeString
            .Append(number)
            .Append("<size=")
            .Append(size)
            .Append('>')
            .Append(GetLocalizedString(unit))
            .Append("</size>");

    private static StringBuilder AppendTwoDigits(this StringBuilder text, int number)
    {
        // Pads 0 to 9 only: 5 becomes 05, while 100 keeps its three digits.
        if (number is >= 0 and <= 9)
            text.Append('0');
        return text.Append(number);
    }
}
