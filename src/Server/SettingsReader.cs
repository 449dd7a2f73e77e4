/*
 * Builds the server's configuration and turns it into a checked ServerSettings. AddSources goes
 * first, because Read sees just what the sources hold by then. Read compares the raw keys with the
 * properties of the settings classes before it binds them, since a misspelt key leaves no trace in
 * the bound object, and then checks the values. The first mistake throws, so the order of the
 * checks decides which one is reported.
 */
namespace Marchwyn.Server;

using System.ComponentModel.DataAnnotations;
using System.Net;
using System.Net.Sockets;
using System.Reflection;

/// <summary>Collects the settings from all their sources, and checks them.</summary>
internal static class SettingsReader
{
    private const string Section = "Server";

    /// <summary>The host's file comes after the program's own, and before the environment and the command line.</summary>
    public static void AddSources(ConfigurationManager configuration, Dictionary<string, string?> options)
    {
        // The options go in before the file so that they can name it; without a name, no further
        // source is added.
        configuration.AddInMemoryCollection(options);
        if (configuration[$"{Section}:{nameof(ServerSettings.Settings)}"] is not { Length: > 0 } file)
            return;
        try
        {
            using var json = File.OpenRead(file);
            var settings = new ConfigurationBuilder().AddJsonStream(json).Build();
            // Settings at the top level, such as {"Port": 27100}, would have no effect on the
            // server, so a file with nothing under Server is refused.
            if (!settings.GetSection(Section).GetChildren().Any())
                throw new ServerStartupException(
                    $"{file}: expected settings such as {{\"Server\": {{\"Port\": 27100}}}}"
                );
            // A later source wins. The options are added a second time to stay last: a port in the
            // file gives way to Server__Port in the environment, and that to the options.
            configuration.AddConfiguration(settings).AddEnvironmentVariables().AddInMemoryCollection(options);
        }
        catch (Exception exception) when (ServerStartupException.IsFilesFault(exception))
        {
            throw ServerStartupException.ForFile(file, exception);
        }
    }

    public static ServerSettings Read(IConfiguration configuration)
    {
        try
        {
            var section = configuration.GetSection(Section);
            CheckGroup(section, typeof(ServerSettings));
            // Get gives null for an absent section; the defaults then apply and go through the
            // same checks.
            var settings = section.Get<ServerSettings>() ?? new();
            CheckRanges(settings, "");
            CheckLogLevels(configuration);
            foreach (string address in (string[])[settings.Address, settings.ClusterAddress])
                if (address.Length > 0 && !IsIPv4(address))
                    throw new ServerStartupException($"{address}: expected an IPv4 address such as 192.168.1.20");
            if (settings.Redis.Length > 0 && settings.Postgres.Length == 0)
                throw new ServerStartupException("the servers of a cluster share their players: --postgres is missing");
            return settings;
        }
        catch (InvalidOperationException exception)
        {
            // The binder throws this for a value that it can't convert, such as letters for a
            // number.
            throw new ServerStartupException($"settings: {exception.Message}");
        }
    }

    /// <summary>The binder ignores what it doesn't know, and lists or groups in the place of single values.</summary>
    private static void CheckGroup(IConfiguration section, Type settings)
    {
        foreach (var entry in section.GetChildren())
        {
            const BindingFlags anyCase = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;
            if (settings.GetProperty(entry.Key, anyCase) is not { } property)
                throw new ServerStartupException($"{entry.Path}: there is no such setting; --help lists them");
            var type = property.PropertyType;
            bool isGroup = type is { IsClass: true, IsArray: false } && type != typeof(string);
            bool hasParts = entry.GetChildren().Any();
            // A list arrives as children with the keys 0, 1 and so on. So [1, 2] in the place of a
            // single value has parts and is refused, as is plain text in the place of a list or
            // group, which may however be empty.
            bool isRight = isGroup || type.IsArray ? hasParts || string.IsNullOrEmpty(entry.Value) : !hasParts;
            if (!isRight)
            {
                string expected =
                    isGroup ? "settings such as {\"Players\": 8}"
                    : type.IsArray ? "a list such as [\"eu\", \"us\"]"
                    : "one value";
                throw new ServerStartupException($"{entry.Path}: expected {expected}");
            }
            if (isGroup)
                CheckGroup(entry, type);
        }
    }

    /// <summary>
    /// Checks the bound object, defaults included. A nested ServerLimits gets the outer name and a
    /// colon as its prefix, so that messages show the whole path.
    /// </summary>
    private static void CheckRanges(object settings, string prefix)
    {
        foreach (var property in settings.GetType().GetProperties())
        {
            string name = prefix + ServerCommandLine.NameOf(property);
            object value = property.GetValue(settings)!; // no setting is nullable
            if (property.GetCustomAttribute<RangeAttribute>() is { } range && !range.IsValid(value))
                throw new ServerStartupException($"{name} is {value}, expected {Describe(range)}");
            if (value is ServerLimits)
                CheckRanges(value, $"{name}:");
        }
    }

    private static void CheckLogLevels(IConfiguration configuration)
    {
        // This gives the whole subtree with full keys, so a provider's own level, such as
        // Logging:Console:LogLevel:Default, is checked too.
        foreach (var (name, level) in configuration.GetSection("Logging").AsEnumerable())
        {
            bool isLevel = name.Contains(":LogLevel:") && !string.IsNullOrEmpty(level);
            if (isLevel && !Enum.TryParse<LogLevel>(level, ignoreCase: true, out _))
                throw new ServerStartupException(
                    $"{name} is {level}, expected one of {string.Join(", ", Enum.GetNames<LogLevel>())}"
                );
        }
    }

    private static string Describe(RangeAttribute range) =>
        range.Maximum is int.MaxValue ? $"at least {range.Minimum}" : $"{range.Minimum} to {range.Maximum}";

    /// <summary>
    /// IPv6 text such as ::1 parses as well, and is turned down by its address family.
    /// </summary>
    private static bool IsIPv4(string text) =>
        IPAddress.TryParse(text, out var address) && address.AddressFamily == AddressFamily.InterNetwork;
}
