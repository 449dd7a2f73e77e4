/*
 * Pins down the exact results of random numbers, curves and text hashes, so that a change in their
 * arithmetic shows.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Data;
using Xunit;

public class NumbersTests
{
    [Fact]
    public void A_seed_gives_the_same_numbers_for_ever_evenly_spread_over_their_range()
    {
        var numbers = new RandomNumbers(7);
        Assert.Equal([29, 97, 40, 88], new[] { 0, 0, 0, 0 }.Select(_ => numbers.Range(0, 100)));

        var counts = new int[6];
        // Range(-2, 4) gives -2 to 3, which the 2 shifts to the indexes 0 to 5. Each should come
        // up about 10000 times, give or take 4 percent.
        for (int i = 0; i < 60000; i++)
            counts[numbers.Range(-2, 4) + 2]++;
        Assert.All(counts, count => Assert.InRange(count, 9600, 10400));
        Assert.Equal(5, numbers.Range(5, 5));
    }

    /// <summary>
    /// At 2.5 a quarter of the way from 1 to 5 gives 2. Smooth at 0.25 is 3t² - 2t³ = 0.1875 -
    /// 0.03125.
    /// </summary>
    [Theory]
    [InlineData("0:1 10:5 20:5", -3, 1)]
    [InlineData("0:1 10:5 20:5", 2.5f, 2)]
    [InlineData("0:1 10:5 20:5", 10, 5)]
    [InlineData("0:1 10:5 20:5", 99, 5)]
    [InlineData("smooth 0:0 1:1", 0.25f, 0.15625f)]
    [InlineData("smooth 0:0 1:1 2:2 3:0", 1.5f, 1.625f)]
    public void A_curve_meets_its_points_and_stays_flat_beyond_them(string points, float time, float value) =>
        Assert.Equal(value, Curve.Parse(points).Evaluate(time), 5);

    [Fact]
    public void The_text_hash_is_the_one_that_all_clients_compute()
    {
        Assert.Equal(0, TextHash.Of(""));
        // Each step multiplies by 31 and adds the UTF-16 value: 97, then 3105, then 96255 + 246 =
        // 96501.
        Assert.Equal(unchecked(31 * (31 * 'a' + 'b') + 'ö'), TextHash.Of("abö"));
        Assert.Equal(int.MinValue, TextHash.Of("polygenelubricants")); // the sum overflows
    }
}
