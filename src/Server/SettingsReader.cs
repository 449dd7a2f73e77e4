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
        configuration.AddInMemoryCollection(options);
        if (configuration[$"{Section}:{nameof(ServerSettings.Settings)}"] is not { Length: > 0 } file)
            return;
        try
        {
            var settings = new ConfigurationBuilder().AddJsonFile(Path.GetFullPath(file)).Build();
            if (!settings.GetSection(Section).Exists())
                throw new ServerStartupException(
                    $"{file}: expected settings such as {{\"Server\": {{\"Port\": 27100}}}}"
                );
            configuration.AddConfiguration(settings).AddEnvironmentVariables().AddInMemoryCollection(options);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            throw new ServerStartupException($"{file}: {exception.GetBaseException().Message}");
        }
    }

    public static ServerSettings Read(IConfiguration configuration)
    {
        try
        {
            var section = configuration.GetSection(Section);
            CheckNames(section, typeof(ServerSettings));
            var settings = section.Get<ServerSettings>() ?? new();
            CheckRanges(settings, "");
            foreach (string address in (string[])[settings.Address, settings.ClusterAddress])
                if (address.Length > 0 && !IsIPv4(address))
                    throw new ServerStartupException($"{address}: expected an IPv4 address such as 192.168.1.20");
            if (settings.Redis.Length > 0 && settings.Postgres.Length == 0)
                throw new ServerStartupException("the servers of a cluster share their players: --postgres is missing");
            return settings;
        }
        catch (InvalidOperationException exception)
        {
            throw new ServerStartupException($"settings: {exception.Message}");
        }
    }

    private static void CheckNames(IConfiguration section, Type settings)
    {
        foreach (var entry in section.GetChildren())
        {
            const BindingFlags anyCase = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;
            if (settings.GetProperty(entry.Key, anyCase) is not { } property)
                throw new ServerStartupException($"{entry.Path}: there is no such setting; --help lists them");
            if (property.PropertyType is { IsClass: true, IsArray: false } type && type != typeof(string))
                CheckNames(entry, type);
        }
    }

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

    private static string Describe(RangeAttribute range) =>
        range.Maximum is int.MaxValue ? $"at least {range.Minimum}" : $"{range.Minimum} to {range.Maximum}";

    private static bool IsIPv4(string text) =>
        IPAddress.TryParse(text, out var address) && address.AddressFamily == AddressFamily.InterNetwork;
}
