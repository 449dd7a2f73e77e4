namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Rules;
using Xunit;

public sealed class SteadyClockTests
{
    /// <summary>Runs of an hour follow each other after an hour. By how many hours is the calendar wrong in each?</summary>
    [Theory]
    [InlineData(new[] { 0, 0, 0 }, 0, 4)]
    [InlineData(new[] { 0, -1, 0 }, 0, 4)]
    [InlineData(new[] { 0, -9000, 0 }, 0, 4)]
    [InlineData(new[] { 0, -9000, 0 }, 1, 3)] // the hour before it was not known then
    [InlineData(new[] { 0, -9000 }, 0, 1)] // meanwhile it goes on from where it was
    [InlineData(new[] { 0, 9000, 0 }, 0, 4)]
    [InlineData(new[] { 24, 0 }, 0, 1)]
    [InlineData(new[] { 24, 0, 0, 0 }, 0, 5)] // only the hour before the correction is not known
    [InlineData(new[] { 24, 0, 0, 0 }, 2, 2)]
    [InlineData(new[] { 24, 0, -9000, 0 }, 0, 5)]
    [InlineData(new[] { 24, 0, -9000, 0 }, 1, 4)]
    [InlineData(new[] { 0, -9000, -9000, -9000, -9001, 0 }, 0, 10)]
    public void A_calendar_that_is_wrong_for_one_start_changes_no_countdown(int[] errors, int begunIn, int elapsed)
    {
        var time = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        DateTime start = default;
        TimeSpan result = default;
        string record = "";
        for (int run = 0; run < errors.Length; run++, time = time.AddHours(2))
        {
            var clock = new SteadyClock(record);
            var calendar = time.AddHours(errors[run]);
            var now = clock.Read(calendar);
            if (run == begunIn)
                start = now;
            result = calendar + clock.GetLead(start) - start;
            clock.Read(calendar.AddHours(1));
            record = clock.Save();
        }

        Assert.Equal(elapsed, result.TotalHours);
    }

    [Theory]
    [InlineData("")]
    [InlineData("x")]
    [InlineData("1800000000 1")]
    [InlineData("99999999999999999")]
    public void A_damaged_record_starts_it_anew(string record)
    {
        var now = new DateTime(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);

        Assert.Equal(now, new SteadyClock(record).Read(now));
    }
}
