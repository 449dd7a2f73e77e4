/*
 * Builds the command tree that turns the program's arguments into a game start or a preview
 * drawing. Build puts the static options on the root command, whose action hands them to play
 * through ReadOptions; the subcommands take positional arguments and run through SetPreview. The
 * option and argument objects are also the keys by which parsed values are read, so the same
 * instances must be added and looked up. Custom parsers return null for bad text, which Parser
 * turns into an error message.
 */
namespace Marchwyn.Desktop;

using System.CommandLine;
using System.CommandLine.Parsing;
using System.Drawing;
using System.Globalization;
using System.Net;
using Marchwyn.Desktop.Art.Film;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Desktop.Art.Puppets;
using Marchwyn.Desktop.Art.Sounds;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;

/// <summary>The program's options, and the commands with which artists preview their content.</summary>
internal static class CommandLine
{
    private static readonly Option<string> Scene = new("--scene")
    {
        Description = "Start with this scene, for instance one of src/Playground/content/scenes",
        HelpName = "NAME",
    };

    private static readonly Option<DnsEndPoint> Server = new("--server")
    {
        Description = "Play on that server instead of this machine's",
        HelpName = "HOST[:PORT]",
        CustomParser = Parser(ParseServer, "a host name or address, with a port if needed"),
    };

    private static readonly Option<int?> Port = new("--port")
    {
        Description = $"Use this port for this machine's server [default: {Transport.DefaultPort}]",
        HelpName = "N",
        CustomParser = Parser(text => ParseNumber(text, 1, ushort.MaxValue), "a port number"),
    };

    private static readonly Option<string> Profile = new("--profile")
    {
        Description =
            $"Use this player profile, to run several players on one machine [default: {LaunchOptions.DefaultProfile}]",
        HelpName = "NAME",
        CustomParser = Parser(name => Preferences.IsValidProfileName(name) ? name : null, "letters, digits, - and _"),
    };

    /// <summary>
    /// The limits in the error text repeat those in ParseSize and must change with them.
    /// </summary>
    private static readonly Option<Size?> WindowSize = new("--size")
    {
        Description = "The window's size at the start [default: 1280x720, or what the screen has room for]",
        HelpName = "WxH",
        CustomParser = Parser(ParseSize, "width x height from 100 to 16384, such as 1920x1080"),
    };

    private static readonly Option<string> Content = new("--content")
    {
        Description = "Load scenes, art and all other content from this folder",
        HelpName = "DIR",
        Recursive = true, // the previews show its art and sounds, too
    };

    private static readonly Option<string> Cache = new("--cache")
    {
        Description = "Keep baked art and sounds in this folder",
        HelpName = "DIR",
    };

    private static readonly Option<int?> Measure = new("--measure")
    {
        Description = "Time frames for N seconds, print what they cost, and exit",
        HelpName = "N",
        CustomParser = Parser(text => ParseNumber(text, 1, int.MaxValue), "a whole number of seconds"),
    };

    private static readonly Option<bool> MeasureMenus = new("--measure-menus")
    {
        Description = "Open every screen and popup, print how long each takes, and exit",
    };

    /// <summary>
    /// ParseNumber gives null outside its range, and only then does ?? try the second range; step 0
    /// is a value and stays. The texts spell the steps out as numbers, so they must change along
    /// with the constants.
    /// </summary>
    private static readonly Option<int?> TutorialStep = new("--tutorial-step")
    {
        Description = "Start at this step of the tutorial: 0 intro, 3 menus, 8 first match, 9 league, 10 finished",
        HelpName = "N",
        CustomParser = Parser(
            text =>
                ParseNumber(text, TutorialSteps.IntroMatch, TutorialSteps.SkillCardTutorial)
                ?? ParseNumber(text, TutorialSteps.MissionTutorial, TutorialSteps.Finished),
            "a step from 0 to 5 or from 8 to 10"
        ),
    };

    /// <summary>
    /// What play returns becomes the exit code. The root's action runs only when no subcommand is
    /// named. A new option must join the list here as well as ReadOptions, or the command line
    /// won't accept it.
    /// </summary>
    public static RootCommand Build(Func<LaunchOptions, int> play)
    {
        var root = new RootCommand("Marchwyn: lead a swarm of Vikings over an island.")
        {
            Options = { Scene, Server, Port, Profile, WindowSize, Content, Cache, Measure, MeasureMenus, TutorialStep },
            Subcommands = { SheetCommand(), FilmCommand(), SpecimenCommand(), SoundsCommand() },
        };
        root.SetAction(parsed => play(ReadOptions(parsed)));
        return root;
    }

    /// <summary>
    /// The arguments go by position, and Scene, Profile, Content and Cache are all strings, so
    /// swapping two would still compile. Options that weren't given come through as null, or false
    /// for the flag; only the port gets its default here.
    /// </summary>
    private static LaunchOptions ReadOptions(ParseResult parsed) =>
        new(
            parsed.GetValue(Scene),
            parsed.GetValue(Server),
            parsed.GetValue(Profile),
            parsed.GetValue(WindowSize),
            parsed.GetValue(Content),
            parsed.GetValue(Cache),
            parsed.GetValue(Measure),
            parsed.GetValue(MeasureMenus),
            parsed.GetValue(TutorialStep),
            parsed.GetValue(Port) ?? Transport.DefaultPort
        );

    /// <summary>
    /// Arguments are matched in the order in which they are added, so the optional ones stand last,
    /// and a tint needs a scale before it: "sheet NAME out.png 3 red".
    /// </summary>
    private static Command SheetCommand()
    {
        var unit = new Argument<string>("unit") { Description = "NAME, or NAME/running for some of its animations" };
        var file = OutputFile();
        var scale = new Argument<float>("scale") { DefaultValueFactory = _ => 2 };
        var tint = new Argument<string>("tint") { DefaultValueFactory = _ => "white" };
        // Another colour is a parse error, so ContactSheet.Run isn't reached with it.
        tint.AcceptOnlyFromAmong("white", "red", "green");
        var command = new Command("sheet", "Draw all frames of a unit") { unit, file, scale, tint };
        SetPreview(
            command,
            (content, parsed) =>
                ContactSheet.Run(
                    content,
                    parsed.GetRequiredValue(unit),
                    parsed.GetRequiredValue(file),
                    parsed.GetValue(scale),
                    parsed.GetRequiredValue(tint)
                )
        );
        return command;
    }

    /// <summary>
    /// A size can be given only after the seconds: in "film NAME out.png 1 2" the size is 2.
    /// </summary>
    private static Command FilmCommand()
    {
        var effect = new Argument<string>("effect");
        var file = OutputFile();
        var seconds = new Argument<float>("seconds") { DefaultValueFactory = _ => 1 };
        var size = new Argument<float>("size") { DefaultValueFactory = _ => 1 };
        var command = new Command("film", "Draw sixteen frames of an effect") { effect, file, seconds, size };
        SetPreview(
            command,
            (content, parsed) =>
                FilmStrip.Run(
                    content,
                    parsed.GetRequiredValue(effect),
                    parsed.GetRequiredValue(file),
                    parsed.GetValue(seconds),
                    parsed.GetValue(size)
                )
        );
        return command;
    }

    private static Command SpecimenCommand()
    {
        var file = OutputFile();
        var command = new Command("specimen", "Draw the lettering in all styles") { file };
        SetPreview(command, (content, parsed) => FontSpecimen.Run(content, parsed.GetRequiredValue(file)));
        return command;
    }

    private static Command SoundsCommand()
    {
        var name = new Argument<string>("name") { Description = "Any part of the sounds' paths" };
        var file = OutputFile();
        var command = new Command("sounds", "Draw the spectra of sounds and write each as .wav") { name, file };
        SetPreview(
            command,
            (content, parsed) => SoundSheet.Run(content, parsed.GetRequiredValue(name), parsed.GetRequiredValue(file))
        );
        return command;
    }

    /// <summary>
    /// The text is the argument's name in the help, not a default, so the file must be given. Each
    /// command gets an instance of its own.
    /// </summary>
    private static Argument<string> OutputFile() => new("out.png");

    /// <param name="draw">Gets the content folder.</param>
    private static void SetPreview(Command command, Action<string, ParseResult> draw) =>
        command.SetAction(parsed =>
        {
            // The search for the folder lies inside the try, so a ContentException from it is
            // reported like one from drawing. A missing file counts as an IOException; exceptions
            // of other kinds pass through.
            try
            {
                draw(parsed.GetValue(Content) ?? ContentLocator.Find(), parsed);
                return 0;
            }
            catch (Exception exception) when (exception is ContentException or IOException)
            {
                parsed.InvocationConfiguration.Error.WriteLine(exception.Message);
                return 1;
            }
        });

    /// <summary>Wraps a parse function that returns null for a bad value, and reports what was expected.</summary>
    private static Func<ArgumentResult, T?> Parser<T>(Func<string, T?> parse, string expected) =>
        result =>
        {
            // Reads the first token, so this fits only options that take a value.
            string text = result.Tokens[0].Value;
            var value = parse(text);
            // For numbers and sizes T is itself nullable, such as int?, because T? on an
            // unconstrained type adds no null to a value type. The error keeps the command's
            // action from running, so the null isn't taken for an absent option.
            if (value is null)
                result.AddError($"{result.Argument.Name} is \"{text}\", expected {expected}");
            return value;
        };

    /// <summary>
    /// With a scheme in front, Uri splits host and port. It knows no standard port for udp, so a
    /// missing one reads as -1 and becomes the default, while 0 is refused. The path test turns
    /// away text such as "host/room".
    /// </summary>
    private static DnsEndPoint? ParseServer(string text) =>
        Uri.TryCreate($"udp://{text}", UriKind.Absolute, out var address)
        && address is { Host.Length: > 0, PathAndQuery: "/", Port: not 0 }
            ? new DnsEndPoint(address.Host, address.Port < 0 ? Transport.DefaultPort : address.Port)
            : null;

    /// <summary>
    /// The split must give exactly two parts, so "1920x1080x2" and "1920X1080" are refused.
    /// </summary>
    private static Size? ParseSize(string text) =>
        text.Split('x') is [var width, var height]
        && ParseNumber(width, 100, 16384) is { } x
        && ParseNumber(height, 100, 16384) is { } y
            ? new Size(x, y)
            : null;

    /// <summary>
    /// NumberStyles.None admits digits only, so "+5", " 5" and "1,000" give null, as does a number
    /// too large for an int. Both limits are included: for a port, 65535 passes and 65536 doesn't.
    /// </summary>
    private static int? ParseNumber(string text, int min, int max) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        && number >= min
        && number <= max
            ? number
            : null;
}
