/*
 * Pins down the results of the stateless helpers for time, geometry, chance, number conversion and
 * text, mostly by values on both sides of a limit. Two tests touch shared state: the one for
 * chances seeds the common random numbers, and the one for ids opens and changes the preferences.
 * The others depend only on their arguments.
 */
namespace Marchwyn.Tests.Game.Core;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Xunit;

public sealed class HelpersTests
{
    /// <summary>
    /// Minutes are not carried into hours: 6000 seconds are 100 minutes and stay 100:00. Negative
    /// time shows as zero.
    /// </summary>
    [Theory]
    [InlineData(-5, "00:00")]
    [InlineData(59, "00:59")]
    [InlineData(60, "01:00")]
    [InlineData(6000, "100:00")]
    public void The_battle_clock_counts_minutes_without_end(int seconds, string text) =>
        Assert.Equal(text, Helpers.GetBattleTimeStringFromSeconds(seconds));

    /// <summary>
    /// 93780 seconds are 1 day, 2 hours and 3 minutes: the first form shows the day, the second
    /// drops it and keeps 02:03:00, and the third names just the two largest units.
    /// </summary>
    [Theory]
    [InlineData(-1, "00:00:00", "00:00:00", "0m <s>00s")]
    [InlineData(59, "00:00:59", "00:00:59", "0m <s>59s")]
    [InlineData(3903, "01:05:03", "01:05:03", "1h <s>05m")]
    [InlineData(93780, "1:02:03:00", "02:03:00", "1d <s>02h")]
    public void Countdowns_show_days_only_where_they_have_room(int seconds, string withDays, string clock, string units)
    {
        var time = TimeSpan.FromSeconds(seconds);

        Assert.Equal(withDays, Helpers.GetTimeStringFromTimeSpan(time));
        Assert.Equal(clock, Helpers.GetFullClockTimerFormSpawn(time));
        // The rich text is not checked for negative time, so the last column of that row has no
        // effect.
        if (seconds < 0)
            return;
        // "1h <s>05m" becomes "1h" and "05m"; cutting the last letter leaves 1 and 05 for the
        // pattern. The unit between the size tags may be any text that is not empty, so its
        // wording is left open.
        string[] numbers = units.Replace("<s>", "", StringComparison.Ordinal).Split(' ');
        string rich = Helpers.GetRichTextTimerFromTimeSpan(time, 20);
        Assert.Matches($"^{numbers[0][..^1]}<size=20>[^<]+</size> {numbers[1][..^1]}<size=20>[^<]+</size>$", rich);
    }

    /// <summary>
    /// Elapsed hours decide, not the date: noon plus 23.9 hours is already 2 March, yet does not
    /// count. Backwards the limit is 48 hours, which tolerates a clock that was set back a little.
    /// </summary>
    [Theory]
    [InlineData(23.9, false)]
    [InlineData(24, true)]
    [InlineData(-47, false)]
    [InlineData(-48, true)]
    public void A_clock_set_back_by_two_days_counts_as_the_next_day(double hours, bool isNext)
    {
        var now = new DateTime(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        Assert.Equal(isNext, Helpers.IsTheNextDayOrLater(now.AddHours(hours), now));
    }

    /// <summary>
    /// Angles run clockwise from Up. Each of eight sectors is centred on its direction, so UpRight
    /// begins at exactly 22.5 and Up again at 337.5. Of the four, Right holds both 40 and 139.9 and
    /// is thus wider than a quarter turn.
    /// </summary>
    [Theory]
    [InlineData(-0.1, Enums.Direction.Up, Enums.Direction.Up)]
    [InlineData(22.5, Enums.Direction.UpRight, Enums.Direction.Up)]
    [InlineData(40, Enums.Direction.UpRight, Enums.Direction.Right)]
    [InlineData(139.9, Enums.Direction.DownRight, Enums.Direction.Right)]
    [InlineData(292.4, Enums.Direction.Left, Enums.Direction.Left)]
    [InlineData(337.5, Enums.Direction.Up, Enums.Direction.Up)]
    public void Angles_fall_into_eight_and_into_four_directions(
        float angle,
        Enums.Direction ofEight,
        Enums.Direction ofFour
    )
    {
        Assert.Equal(ofEight, Helpers.GetEightDirectionFromAngle(angle));
        Assert.Equal(ofFour, Helpers.GetFourDirectionFromAngle(angle));
    }

    /// <summary>
    /// The line runs from 100 at x = 0 down to 0 at x = 10, so x = 20 gives -100 unless clamped. As
    /// the end value is the smaller one, clamping must not take the start for the minimum.
    /// </summary>
    [Theory]
    [InlineData(5, true, 50)]
    [InlineData(20, true, 0)]
    [InlineData(20, false, -100)]
    public void A_falling_line_is_clamped_to_its_ends(float x, bool clamp, float y) =>
        Assert.Equal(y, Helpers.FXLinear(x, 0, 10, 100, 0, clamp));

    [Fact]
    public void Lines_cross_beyond_segments_that_miss_each_other()
    {
        Helpers.FindIntersection(
            new(0, 0),
            new(4, 0),
            new(2, 1),
            new(2, 3),
            out bool lines,
            out bool segments,
            out var crossing,
            out var nearFirst,
            out var nearSecond
        );

        // The upright line x = 2 meets the first segment at (2, 0), but its own segment only
        // starts at y = 1; the nearest points are therefore the crossing and that lower end.
        Assert.True(lines);
        Assert.False(segments);
        Assert.Equal(new Vector2(2, 0), crossing);
        Assert.Equal((new Vector2(2, 0), new Vector2(2, 1)), (nearFirst, nearSecond));

        Helpers.FindIntersection(
            new(0, 0),
            new(4, 0),
            new(0, 1),
            new(4, 1),
            out lines,
            out segments,
            out crossing,
            out _,
            out _
        );
        Assert.False(lines || segments);
        // Parallel lines have no crossing, and NaN says so; a caller has to look at the flags
        // before using the point.
        Assert.True(float.IsNaN(crossing.X));
    }

    [Fact]
    public void Picks_are_different_and_the_same_for_everybody()
    {
        // The arguments are the number of members, the number of picks and a seed. Equal seeds
        // must give equal picks in equal order, and asking for six out of five gives null.
        int[]? picks = Helpers.GetIndexOfNRandomMembers(5, 5, 1);

        Assert.Equal([0, 1, 2, 3, 4], picks!.Order());
        Assert.Equal(picks, Helpers.GetIndexOfNRandomMembers(5, 5, 1));
        Assert.Null(Helpers.GetIndexOfNRandomMembers(5, 6, 1));
    }

    [Fact]
    public void Chances_come_out_as_often_as_they_say()
    {
        // A fixed seed makes the counts repeatable. With 20000 rolls at 0.3 the standard deviation
        // of the share is about 0.003, so a tolerance of 0.02 leaves ample room.
        RandomNumbers.Shared.Seed(1);
        const int Rolls = 20000;

        int heads = Enumerable.Range(0, Rolls).Count(static _ => Helpers.RollTwoFaceDiceWithChance(0.3f));
        int thirds = Enumerable
            .Range(0, Rolls)
            .Count(static _ => Helpers.PickRandomMemberIndexWithProbability("abc".ToArray(), [50, 25, 25]) == 2);
        var ring = Enumerable
            .Range(0, Rolls)
            .Select(static _ => Helpers.GetRandomPointInAnnulus(10, 4).Length())
            .ToArray();

        Assert.Equal(0.3, heads / (double)Rolls, 0.02);
        Assert.Equal(0.25, thirds / (double)Rolls, 0.02);
        // Radii 10 and 4 are scaled to an outer radius of 1, so lengths lie between 0.4 and 1; the
        // bounds allow for float rounding.
        Assert.InRange(ring.Min(), 0.399f, 0.45f);
        Assert.InRange(ring.Max(), 0.95f, 1.001f);
        // Weights are percentages; these add up to 90 and yield -1 instead of an index.
        Assert.Equal(-1, Helpers.PickRandomMemberIndexWithProbability("ab".ToArray(), [50, 40]));
    }

    [Fact]
    public void Counters_travel_in_signed_fields_and_keep_their_order()
    {
        Assert.Equal(int.MinValue, Helpers.ConvertUintToInt(0));
        Assert.Equal(int.MaxValue, Helpers.ConvertUintToInt(uint.MaxValue));
        Assert.Equal(77u, Helpers.ConvertIntToUint(Helpers.ConvertUintToInt(77)));
        // The sum stops at the maximum, where plain uint addition would wrap round to 4.
        Assert.Equal(uint.MaxValue, Helpers.ClampToUint(uint.MaxValue - 5, 10));
    }

    /// <summary>
    /// A leading # and digits after the sixth are ignored; a text that is too short or null gives
    /// black.
    /// </summary>
    [Theory]
    [InlineData("#FF8000", "FF8000")]
    [InlineData("ff8000ab", "FF8000")]
    [InlineData("FF80", "000000")]
    [InlineData(null, "000000")]
    public void Colours_are_read_from_six_digits(string? text, string hex) =>
        Assert.Equal(hex, Helpers.ColorToHex(Helpers.HexToColor(text)));

    [Fact]
    public void Names_lose_what_machines_added()
    {
        Assert.Equal("a", Helpers.GetPlayerNameWithoutId("a_b_c"));
        Assert.Equal("Rex", Helpers.GetPlayerNameWithoutId("Rex"));
        // Only a complete escape of four hex digits is turned into its character; the cut-off one
        // at the end stays as text.
        Assert.Equal("Ren\u00e9 \\u00", Helpers.GetConvertedPlayerName("Ren\\u00e9 \\u00"));
        Assert.Equal("Nurgrim", Helpers.GetHeroEnumNameFromHeroId(Marchwyn.ActiveSkills.Hero.HeroIds.Vikings_Nurgrim));
        Assert.Equal(["a", "b"], Helpers.GetSplit("a,,b", ','));
        // The leading digit is exchanged for a letter, 1 for a, and the second helper undoes it.
        Assert.Equal(("a23", "123"), (Helpers.CorrectIdForIrc("123"), Helpers.ReturnCorrectIdForIrc("a23")));
    }

    [Fact]
    public void Ids_are_made_once_and_kept()
    {
        Preferences.Open(null);

        string own = Helpers.GetUniqueID();

        Assert.Equal(36, own.Length);
        Assert.Equal(own, Helpers.GetUniqueID());
        // The id is kept under this key, so overwriting it makes the next call return another one.
        Preferences.Set("MaskedUdidHash", "");
        Assert.NotEqual(own, Helpers.GetUniqueID());
    }
}
