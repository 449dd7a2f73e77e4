/*
 * Checks the JSON reader and the mapping of JSON onto the fields of plain classes. JSONObject must
 * keep text, order and digits, and give null for anything malformed. JsonFields then lays a JSON
 * object over a Tuning that already holds defaults, so the tests can tell what was replaced, what
 * was kept and what was refused. Overwrite reports success as a bool, while OverwriteValid takes
 * the raw text and returns the first mistake with its line.
 */
namespace Marchwyn.Tests.Engine;

using System.ComponentModel.DataAnnotations;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;
using Xunit;

public class JsonTests
{
    /// <summary>
    /// The two whole numbers are the limits of ulong and long, which a double could not hold
    /// exactly. The key z before a shows that nothing is sorted.
    /// </summary>
    [Fact]
    public void A_text_comes_back_as_it_was_with_its_order_and_every_digit()
    {
        const string Text =
            """{"z":18446744073709551615,"a":-9223372036854775808,"real":0.1,"sub":{"list":[1,"zwölf „<b>“\n",null,true]}}""";

        Assert.Equal(Text, JSONObject.Parse(Text)?.ToText());
        Assert.Equal(0.1f, JSONObject.Parse(new JSONObject { ["x"] = 0.1f }.ToText(indented: true))?.GetFloat("x"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{\"Gold\": 5")]
    [InlineData("{\"name\": \"\\ud800\"}")]
    [InlineData("<html>")]
    public void What_is_no_JSON_gives_nothing(string? text) => Assert.Null(JSONObject.Parse(text));

    [Fact]
    public void Missing_null_and_wrong_values_read_as_the_default_and_can_be_told_apart()
    {
        var json = JSONObject.Parse(
            """{"nothing": null, "text": "many", "big": 4294967295, "part": -2.9, "digits": "638400000000000000"}"""
        )!;

        Assert.Null(json["missing"]);
        Assert.True(json["nothing"]?.IsNull);
        // All four fall back to 7: absent, null, not a number, and 4294967295, which is too large
        // for an int. The next line reads that last one as a uint.
        Assert.Equal([7, 7, 7, 7], new[] { "missing", "nothing", "text", "big" }.Select(name => json.GetInt(name, 7)));
        Assert.Equal(uint.MaxValue, json.GetUInt("big"));
        // Fractions are cut towards zero, so -2.9 gives -2 and not -3.
        Assert.Equal(-2, json.GetInt("part"));
        Assert.Equal(638400000000000000, json.GetLong("digits"));
    }

    /// <summary>
    /// Has no member for 0, so a Size that was never set can be told from Small and Large.
    /// </summary>
    public enum Size
    {
        Small = 1,
        Large = 4,
    }

    public sealed class Prize
    {
        public Size size;
        public string Name { get; set; } = "none";
    }

    public sealed class Tuning
    {
        public int Rounds = 3;
        public uint Limit;
        public Size Size;
        public float[] Speeds = [1, 2, 3];

        /// <summary>
        /// A shorter list is refused as a whole: [1] leaves 10 and 20 in place.
        /// </summary>
        [MinLength(2)]
        public int[] Levels = [10, 20];
        public List<Prize> Prizes { get; set; } = [new()];
        public Prize Best = new() { Name = "crown" };
        public System.Numerics.Vector2 Range;
        public Color Tint = Color.White;
        public Curve Experience = new();
        /// <summary>
        /// Starts as null, so the reader has to create the curve itself.
        /// </summary>
        public Curve? Price;
    }

    [Fact]
    public void A_reader_overwrites_exactly_what_the_text_names()
    {
        var tuning = new Tuning();
        // Held to show that the reader puts a changed copy into Best and leaves the record it
        // found alone.
        var best = tuning.Best;

        bool fits = JsonFields.Overwrite(
            tuning,
            JSONObject.Parse(
                """
                {"Limit": 4000000000, "Size": "Large", "Speeds": [0.5], "Prizes": [{"Name": "a"}, {"size": 1}], "Best": {"size": 4},
                 "Range": {"x": 1, "y": 5}, "Tint": {"r": 0.5, "a": 0}, "Experience": "1:0 3:10",
                 "Price": {"Points": [{"Time": 0, "Value": 1}, {"Time": 2, "Value": 3}]}, "rounds": 9, "Unknown": {}}
                """
            )!
        );

        // Unknown names do not count as a mistake here. Names are compared with their case, so
        // "rounds" is unknown too and Rounds stays 3.
        Assert.True(fits);
        Assert.Equal((3, 4000000000, Size.Large, new(1, 5)), (tuning.Rounds, tuning.Limit, tuning.Size, tuning.Range));
        // Green and blue are not named and stay 1. Both curves are read halfway between two
        // points: 0 and 10 give 5, 1 and 3 give 2.
        Assert.Equal(
            (new Color(0.5f, 1, 1, 0), 5f, 2f),
            (tuning.Tint, tuning.Experience.Evaluate(2), tuning.Price!.Evaluate(1))
        );
        Assert.Equal([0.5f], tuning.Speeds);
        // The list is replaced, not merged; the second prize names only its size and so has the
        // default name.
        Assert.Equal(["a", "none"], tuning.Prizes.Select(prize => prize.Name));
        Assert.Equal(("crown", Size.Large), (tuning.Best.Name, tuning.Best.size));
        Assert.Equal((Size)0, best.size); // the shared record is unchanged
        Assert.Equal(JsonFields.Write(tuning).ToText(), JsonFields.Write(JsonFields.Copy(tuning)).ToText());
    }

    [Theory]
    [InlineData("""{"Rounds": 5, "Limit": -1}""", "Limit is -1, expected a whole number")]
    [InlineData("""{"Rounds": 5, "Speeds": [1, "fast"]}""", "Speeds[1] is \"fast\", expected a number")]
    [InlineData("""{"Rounds": 5, "Best": {"size": 1.5}}""", "Best.size is 1.5, expected one of Small, Large")]
    [InlineData("""{"Rounds": 5, "Prizes": [{}, {"size": "Huge"}]}""", "Prizes[1].size is \"Huge\", expected one of")]
    [InlineData("""{"Rounds": 5, "Size": 3, "Tint": "blue"}""", "Size is 3, expected one of Small, Large")]
    [InlineData("""{"Rounds": 5, "Levels": [1]}""", "Levels is too short, expected 2 values")]
    public void A_wrong_value_is_skipped(string text, string mistake)
    {
        // Both ways of reading must refuse the same value and still take Rounds, which is 5 in
        // each text.
        var (lenient, strict) = (new Tuning(), new Tuning());

        Assert.False(JsonFields.Overwrite(lenient, JSONObject.Parse(text)!));
        Assert.StartsWith($"1: {mistake}", JsonFields.OverwriteValid(strict, text, allowsUnknownNames: true));

        foreach (var tuning in new[] { lenient, strict })
            Assert.Equal(
                (5, 3, 2, "crown"),
                (tuning.Rounds, tuning.Speeds.Length, tuning.Levels.Length, tuning.Best.Name)
            );
        // One bad entry refuses the whole list: of the two prizes in the text neither is taken,
        // and the default one remains.
        Assert.Single(strict.Prizes);
    }

    [Theory]
    [InlineData("\"Rounds\": 5,\n\"Limt\": 1", "4: Limt is unknown, Tuning has no such value")]
    [InlineData("\"Best\": {\n\"Name\": \"a\", \"colour\": 1}", "4: Best.colour is unknown, Prize has no such value")]
    [InlineData(
        "\"Prizes\": [{\"Name\": \"}\"},\n\n{\"size\": 9}]",
        "5: Prizes[1].size is 9, expected one of Small, Large"
    )]
    [InlineData("\"Rounds\": 5\n\"Limit\": 1", "4: ")]
    public void A_mistake_is_named_with_its_line(string members, string mistake)
    {
        // comments and a byte order mark count for nothing
        string text = $"\uFEFF{{ // {{\n\"Range\": {{\"x\": 1}},\n{members}\n}}";

        Assert.StartsWith(mistake, JsonFields.OverwriteValid(new Tuning(), text, allowsUnknownNames: false));
    }
}
