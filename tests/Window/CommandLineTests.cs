/*
 * Tests how the command line becomes LaunchOptions, or an error and no game. Each test passes its
 * arguments through Parse, which builds the real command line with a callback in place of the
 * game. Null options therefore mean that the callback was not reached.
 */
namespace Marchwyn.Tests.Window;

using System.CommandLine;
using Marchwyn.Desktop;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class CommandLineTests
{
    [Theory]
    [InlineData("", null, 0)]
    [InlineData("--server example.org", "example.org", Transport.DefaultPort)]
    [InlineData("--server 10.0.0.7:27100", "10.0.0.7", 27100)]
    public void A_server_is_a_host_with_an_optional_port(string arguments, string? host, int port)
    {
        var options = Parse(arguments, out _);

        Assert.NotNull(options);
        // Without a server both parts are null, and the port becomes 0 to match the first row.
        Assert.Equal((host, port), (options.Server?.Host, options.Server?.Port ?? 0));
    }

    /// <summary>
    /// A start chosen by an option leaves the default profile unsaved, unless --profile is given;
    /// the name alone does not decide, as the second and third rows show.
    /// </summary>
    [Theory]
    [InlineData("", "player", true)]
    [InlineData("--tutorial-step 10", "player", false)]
    [InlineData("--tutorial-step 10 --profile player", "player", true)] // named, although it is the default
    [InlineData("--scene battle --profile ylva", "ylva", true)]
    public void A_chosen_start_saves_only_to_a_named_profile(string arguments, string profile, bool isSaved)
    {
        var options = Parse(arguments, out _);

        Assert.NotNull(options);
        Assert.Equal((profile, isSaved), (options.Profile, options.SavesProfile));
    }

    /// <summary>
    /// 65536 is one above the highest port. The two rows with sounds differ in the place of
    /// --content, which must work before and after the command.
    /// </summary>
    [Theory]
    [InlineData("--profile ../other", "--profile is \"../other\"")]
    [InlineData("--size 1280", "--size is \"1280\"")]
    [InlineData("--size 10x10", "--size is \"10x10\"")]
    [InlineData("--server host:port", "--server is \"host:port\"")]
    [InlineData("--port 65536", "--port is \"65536\"")]
    [InlineData("--measure 0", "--measure is \"0\"")]
    [InlineData("--tutorial-step 7", "--tutorial-step is \"7\", expected a step from 0 to 5 or from 8 to 10")]
    [InlineData("--nonsense", "--nonsense")]
    [InlineData("--content nowhere sounds click out.png", "nowhere/sounds: no sound's path contains 'click'")]
    [InlineData("sounds click out.png --content nowhere", "nowhere/sounds: no sound's path contains 'click'")]
    public void A_bad_option_is_named_and_the_game_does_not_start(string arguments, string expected)
    {
        Assert.Null(Parse(arguments, out string errors));
        // Looks for a part of the output, as other text may surround the message.
        Assert.Contains(expected, errors);
    }

    private static LaunchOptions? Parse(string arguments, out string errors)
    {
        LaunchOptions? played = null;
        // Errors are kept in a writer for the assertions, while normal output is dropped.
        var output = new InvocationConfiguration { Output = TextWriter.Null, Error = new StringWriter() };
        CommandLine
            .Build(options =>
            {
                // Runs during Invoke, and only if the arguments are valid and ask for the game;
                // otherwise played stays null.
                played = options;
                return 0;
            })
            .Parse(arguments)
            .Invoke(output);
        errors = output.Error.ToString() ?? "";
        return played;
    }
}
