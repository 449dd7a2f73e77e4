namespace Marchwyn.Server;

using System.CommandLine;
using System.CommandLine.Parsing;
using System.ComponentModel;
using System.Globalization;
using System.Reflection;

/// <summary>
/// The server's command line. Every value of <see cref="ServerSettings"/> is an option, such as <c>--port 27100</c> or
/// <c>--limits:rooms 500</c>, and overrides the other configuration sources.
/// </summary>
internal sealed class ServerCommandLine
{
    private readonly ParseResult result;

    public ServerCommandLine(string[] args)
    {
        var command = new RootCommand(
            "Serves Marchwyn's rooms, backend, tuning file and clock. "
                + "\"gift NAME_ID gold|globes|gems AMOUNT\" before the options sends a player a gift instead."
        );
        foreach (var option in CreateOptions(new ServerSettings(), "--"))
            command.Options.Add(option);
        result = command.Parse([.. args.SelectMany(arg => Normalize(arg, command))]);
    }

    /// <summary>Prints the help or the version if the command line asks for it.</summary>
    public bool TryPrintInformation()
    {
        bool isAsked = result.Errors.Count == 0 && result.Action != null;
        if (isAsked)
            result.Invoke();
        return isAsked;
    }

    /// <summary>The options that were given, by their configuration keys.</summary>
    public Dictionary<string, string?> ToConfiguration()
    {
        if (result.Errors is [var error, ..])
            throw new ServerStartupException($"{error.Message} --help lists the options.");
        return result
            .RootCommandResult.Children.OfType<OptionResult>()
            .Where(option => !option.Implicit)
            .ToDictionary(
                option => $"Server:{option.Option.Name[2..]}",
                string? (option) => option.Tokens is [.., var last] ? last.Value : "true"
            );
    }

    /// <summary>The name of a setting as hosts write it.</summary>
    public static string NameOf(PropertyInfo setting) => char.ToLowerInvariant(setting.Name[0]) + setting.Name[1..];

    private static IEnumerable<Option> CreateOptions(object defaults, string prefix) =>
        defaults
            .GetType()
            .GetProperties()
            .SelectMany(property =>
            {
                string name = prefix + NameOf(property);
                object value = property.GetValue(defaults)!; // no setting is nullable
                return value switch
                {
                    bool => [new Option<bool>(name) { Description = Describe(property, "") }],
                    int => [new Option<int>(name) { Description = Describe(property, value), HelpName = "number" }],
                    // the configuration binder parses it, in the invariant culture
                    double =>
                    [
                        new Option<string>(name) { Description = Describe(property, value), HelpName = "number" },
                    ],
                    string => [new Option<string>(name) { Description = Describe(property, value), HelpName = "text" }],
                    // lists are set in a file
                    Array => [],
                    _ => CreateOptions(value, $"{name}:"),
                };
            });

    private static string Describe(PropertyInfo property, object defaultValue)
    {
        string? description = property.GetCustomAttribute<DescriptionAttribute>()?.Description;
        return defaultValue is ""
            ? description ?? ""
            : string.Create(CultureInfo.InvariantCulture, $"{description} [default: {defaultValue}]").TrimStart();
    }

    /// <summary>
    /// Splits <c>--name=value</c>, which the parser would split at the colon of a nested name, and ignores the case of
    /// names, as the other configuration sources do.
    /// </summary>
    private static string[] Normalize(string arg, Command command)
    {
        string[] parts = arg.Split('=', 2);
        var option = command.Options.FirstOrDefault(known =>
            known.Name.Equals(parts[0], StringComparison.OrdinalIgnoreCase)
        );
        return option is null ? [arg] : [option.Name, .. parts[1..]];
    }
}
