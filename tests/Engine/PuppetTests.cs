/*
 * Tests the puppets that are built from vector drawings and pose files. The first tests read the
 * real units through the shared reader Units and check how their animations move, by arranging
 * single frames and comparing the parts. The last two write small units into a temporary folder,
 * to test error messages and colour variants apart from the game's content.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering.Puppets;
using Xunit;

public sealed class PuppetTests : IDisposable
{
    private static readonly PuppetReader Units = new(UnitsFolder());

    private readonly string folder = Directory.CreateTempSubdirectory("units").FullName;

    /// <summary>
    /// Turns every unit in the content into a test case, so a new unit is covered without a change
    /// here.
    /// </summary>
    public static TheoryData<string> Names => [.. Units.Names];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [MemberData(nameof(Names))]
    public void Whoever_falls_lies_still_at_the_end(string unit)
    {
        var puppet = Units.Read(unit);
        var death = puppet.Animation("death");
        int last = death.FrameCount - 1;

        // Also keeps the frames below in range: with 20 frames, last is 19 and 15 to 18 are
        // compared with it.
        Assert.True(death.FrameCount >= 20);
        // Without this a death that never moves would pass.
        Assert.NotEqual(puppet.Arrange(death, last), puppet.Arrange(death, 0));
        Assert.All(
            Enumerable.Range(last - 4, 4),
            frame => Assert.Equal(puppet.Arrange(death, last), puppet.Arrange(death, frame))
        );
    }

    [Theory]
    [InlineData("nurgrim", 2)]
    [InlineData("mjoelnar", 1)]
    public void Hands_stay_on_what_they_hold(string unit, int arms)
    {
        var puppet = Units.Read(unit);

        foreach (var animation in puppet.Animations)
        {
            // Looks at the middle frame, where a hand is more likely to have drifted than in the
            // first. Part names must be unique, or ToDictionary throws.
            var parts = puppet.Arrange(animation, animation.FrameCount / 2).ToDictionary(part => part.Part.Name);
            var holding = parts.Values.Where(part => part.Part.Grip != null).ToList();
            // Guards against an empty list, for which the check below would pass without testing
            // anything.
            Assert.Equal(arms, holding.Count);
            Assert.All(
                holding,
                arm =>
                {
                    var held = parts[arm.Part.Grip!.Part]; // only those with a grip were taken
                    // Both points are brought into the puppet's space by their own part's
                    // transform before they are compared.
                    var hand = Vector2.Transform(arm.Part.Grip.Hand, arm.Transform);
                    Assert.InRange(
                        Vector2.Distance(hand, Vector2.Transform(held.Part.Joint, held.Transform)),
                        0,
                        0.01f
                    );
                }
            );
        }
    }

    [Theory]
    [InlineData("idle")] // 14 frames, two turns of its arms
    [InlineData("running")]
    [InlineData("collect")]
    public void What_turns_without_end_turns_evenly_through_the_loop(string name)
    {
        var animation = Units.Read("teleporter").Animation(name);
        const float alikeAfter = 120;

        // Includes the step from the last frame back to the first, where a jump would show.
        var steps = Enumerable
            .Range(0, animation.FrameCount)
            .Select(frame =>
                animation.PoseOf("portal", (frame + 1) % animation.FrameCount).Rotation
                - animation.PoseOf("portal", frame).Rotation
            )
            .Select(step => (step + alikeAfter) % alikeAfter)
            .ToList();

        Assert.All(steps, step => Assert.Equal(steps[0], step, 0.1f));
        // A portal that stands still would also have equal steps.
        Assert.True(steps[0] > 1);
    }

    [Fact]
    public void A_catapults_stone_leaves_on_the_third_change_of_frames()
    {
        var catapult = Units.Read("catapult");
        var shot = catapult.Animation("rangeAttack");

        // Frames 0 to 2 show the stone and frame 3 does not, so it leaves with the change from 2
        // to 3.
        Assert.Equal(
            [true, true, true, false],
            Enumerable.Range(0, 4).Select(frame => catapult.Arrange(shot, frame).Any(part => part.Part.Name == "stone"))
        );
    }

    /// <summary>
    /// In the second case walk refers to idle before idle is declared, and the mistake in idle must
    /// still be found. With two frames, keys may lie at 0 and 1 only.
    /// </summary>
    [Theory]
    [InlineData(
        """<animation name="idle" frames="2"><key at="0" wing="turn 3"/></animation>""",
        "there is no part \"wing\""
    )]
    [InlineData(
        """<animation name="walk" like="idle"/><animation name="idle" frames="2"><key at="0" wing="turn 3"/></animation>""",
        "there is no part \"wing\""
    )]
    [InlineData("""<animation name="swimming" frames="2"/>""", "there is no animation \"swimming\"")]
    [InlineData(
        """<animation name="idle" frames="2"><key at="2" body="rest"/></animation>""",
        "the key at 2 lies outside"
    )]
    [InlineData(
        """<animation name="idle" frames="2"><key at="0" body="twist 3"/></animation>""",
        "\"twist\" is not a pose"
    )]
    [InlineData(
        """<animation name="idle" frames="2"><key at="0" body="turn far"/></animation>""",
        "\"far\" should be a number"
    )]
    public void A_mistake_in_the_poses_is_told_with_file_and_line(string animation, string expected)
    {
        Write(
            "block.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9" width="9" data-build="block" data-pivot="0 0">
              <g id="body" data-joint="0 0"/>
            </svg>
            """
        );
        // Declares the animations that exist, which is why "swimming" is unknown.
        Write("animations.xml", """<animations><animation name="idle"/><animation name="walk"/></animations>""");
        // The animation stands on the second line of the file, which the expected ":2:" relies on.
        Write("poses/block.xml", $"<poses parts=\"body\">\n{animation}\n</poses>");

        var error = Assert.Throws<ContentException>(() => new PuppetReader(folder).Read("block"));

        Assert.Contains("block.xml:2: " + expected, error.Message);
    }

    [Fact]
    public void A_variant_can_swap_two_colours_of_its_base()
    {
        Write("base.svg", """<svg><g id="body" fill="#111111" data-shade="#222222 3"/></svg>""");
        // The colours are pairs of old and new. Both must be replaced in one pass: one after the
        // other, #111111 would become #222222 and then #111111 again.
        Write("variant.svg", """<svg data-like="base" data-colours="#111111 #222222 #222222 #111111"/>""");

        var body = VectorDrawing.Load(folder, "variant").Elements().Single();

        // The 3 after the shade's colour must stay untouched.
        Assert.Equal(["body", "#222222", "#111111 3"], body.Attributes().Select(static attribute => attribute.Value));
    }

    private void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!); // the path has a folder
        File.WriteAllText(path, text);
    }

    private static string UnitsFolder() => Path.Combine(ContentLocator.Find(), "units");
}
