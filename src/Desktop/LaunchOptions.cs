namespace Marchwyn.Desktop;

using System.Globalization;
using Marchwyn.Engine.Data;

/// <summary>What a person may ask for when starting the game.</summary>
public sealed record LaunchOptions
{
    public const string Usage = """
        marchwyn [--scene NAME] [--server HOST] [--profile NAME] [--size WxH] [--measure N]

          --scene NAME     begin with this scene of content/scenes
          --server HOST    play on that server instead of this machine's
          --profile NAME   be another player on the same machine
          --size WxH       the window's size at the start, 1280x720 unless told otherwise
          --content DIR    take scenes, art and everything else from this folder
          --measure N      time frames for N seconds, tell what they cost, and end
        """;

    public string? Scene { get; private init; }
    public string? Server { get; private init; }
    public string Profile { get; init; } = "player";
    public int Width { get; private init; } = 1280;
    public int Height { get; private init; } = 720;
    public string? Content { get; private init; }
    public int? MeasureSeconds { get; private init; }

    /// <summary>Reads the program's arguments; false with a reason for whoever typed them.</summary>
    public static bool TryRead(string[] arguments, out LaunchOptions options, out string reason)
    {
        options = new LaunchOptions();
        reason = "";
        for (int i = 0; i < arguments.Length; i += 2)
        {
            if (i + 1 == arguments.Length)
                reason = $"{arguments[i]} needs a value after it";
            else if (options.With(arguments[i], arguments[i + 1]) is { } more)
                options = more;
            else
                reason = $"'{arguments[i]} {arguments[i + 1]}' is nothing this program knows";
            if (reason.Length > 0)
                return false;
        }
        return true;
    }

    private LaunchOptions? With(string name, string value) =>
        name switch
        {
            "--scene" => this with { Scene = value },
            "--server" => this with { Server = value },
            "--profile" when Preferences.IsProfile(value) => this with { Profile = value },
            "--size"
                when value.Split('x') is [var width, var height] && Size(width) is { } w && Size(height) is { } h =>
                this with
                {
                    Width = w,
                    Height = h,
                },
            "--content" => this with { Content = value },
            "--measure"
                when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out int seconds)
                    && seconds > 0 => this with
            {
                MeasureSeconds = seconds,
            },
            _ => null,
        };

    private static int? Size(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int pixels)
        && pixels is >= 100 and <= 16384
            ? pixels
            : null;
}
