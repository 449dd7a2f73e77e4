/*
 * Turns arguments into configuration keys under "Server:", after checking each name by reflection
 * against the properties of ServerSettings, so a new property there is accepted here without
 * further work.
 */
namespace Marchwyn.Server;

using System.Reflection;

/// <summary>Reads <c>--port 27100 --embedded</c> as settings; a name that doesn't exist is an error, not silence.</summary>
internal static class CommandLine
{
    public static Dictionary<string, string?> Read(string[] args)
    {
        var settings = new Dictionary<string, string?>();
        for (int i = 0; i < args.Length; i++)
        {
            string[] parts = args[i].Split('=', 2);
            string name = parts[0].StartsWith("--", StringComparison.Ordinal) ? parts[0][2..] : "";
            if (!Exists(name))
                throw new ServerFault($"{args[i]}: unknown setting, expected one of {string.Join(", ", Names())}");

            // Two dashes mark the next setting, so "--embedded --port 27100" gives embedded "true"
            // and port "27100". A value such as -1 has one dash and is still taken.
            bool valueFollows = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal);
            string value =
                parts.Length == 2 ? parts[1]
                : valueFollows ? args[++i]
                : "true";
            settings[$"Server:{name}"] = value;
        }

        return settings;
    }

    // "limits:rooms" names a value inside of another
    private static bool Exists(string name)
    {
        // Each part is looked up in the type of the part before it, ignoring case. Once one is
        // missing, the type stays null to the end.
        Type? type = typeof(ServerSettings);
        foreach (string part in name.Split(':'))
            type = type
                ?.GetProperty(part, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)
                ?.PropertyType;
        return type != null;
    }

    private static IEnumerable<string> Names() =>
        typeof(ServerSettings)
            .GetProperties()
            .Select(property => "--" + char.ToLowerInvariant(property.Name[0]) + property.Name[1..]);
}
