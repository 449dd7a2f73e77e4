namespace Marchwyn.Tests;

using Marchwyn.Server;
using Microsoft.AspNetCore.Builder;

/// <summary>Servers for tests: each has a database of its own, never the one of the machine's user.</summary>
internal static class TestServers
{
    private static readonly DirectoryInfo Folder = Directory.CreateTempSubdirectory("marchwyn-databases-");

    static TestServers() => AppDomain.CurrentDomain.ProcessExit += (_, _) => DeleteFolder();

    public static string NewDatabaseOption() => $"--database={Path.Combine(Folder.FullName, $"{Guid.NewGuid():N}.db")}";

    /// <summary>Builds a server without starting it. It keeps a database that the options name.</summary>
    public static WebApplication Build(string[] options, TimeProvider? time = null, TimeProvider? roomTime = null) =>
        ServerProgram.Build(
            options.Any(option => option.StartsWith("--database")) ? options : [NewDatabaseOption(), .. options],
            time,
            roomTime
        );

    /// <summary>The first answers take longest, and a game's time limits must not decide a test.</summary>
    public static async Task WarmUpAsync(int port)
    {
        using var http = BackendClient.Connect(port);
        await http.GetStringAsync("/marchwyn/cp/balancing.json");
        await new BackendClient(http).GetAsync("GET users?name=nobody");
    }

    private static void DeleteFolder()
    {
        try
        {
            Folder.Delete(recursive: true);
        }
        catch (IOException)
        {
            // a server that has just been stopped may still be creating its database
        }
    }
}
