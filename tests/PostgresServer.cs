namespace Marchwyn.Tests;

using System.ComponentModel;
using System.Diagnostics;
using Npgsql;

/// <summary>One PostgreSQL for all tests of a process, started on first use.</summary>
internal static class PostgresServer
{
    private const string DebianFolder = "/usr/lib/postgresql";

    private static readonly Lazy<string?> Connection = new(Start);
    private static string? runningFolder;

    /// <summary>The server option that names a new, empty database; null if PostgreSQL is not installed.</summary>
    public static string? NewDatabaseOption()
    {
        if (Connection.Value is null)
            return null;
        string name = $"test_{Guid.NewGuid():N}";
        using var connection = new NpgsqlConnection(Connection.Value);
        connection.Open();
        using var command = new NpgsqlCommand($"CREATE DATABASE {name}", connection);
        command.ExecuteNonQuery();
        return $"--postgres={Connection.Value};Database={name}";
    }

    /// <summary>Stops it for good, if it runs, and deletes its files. The process does so itself when it ends.</summary>
    public static void Stop()
    {
        if (Interlocked.Exchange(ref runningFolder, null) is not { } folder)
            return;
        Run("pg_ctl", "stop", "-D", folder, "-m", "immediate");
        Directory.Delete(folder, recursive: true);
    }

    private static string? Start()
    {
        string folder = Path.Combine(Path.GetTempPath(), $"marchwyn-postgres-{Guid.NewGuid():N}");
        int port = Ports.Free();
        if (
            !Run("initdb", "-D", folder, "-U", "postgres", "--auth=trust", "--no-sync", "--encoding=UTF8", "--locale=C")
        )
            return null;
        string options =
            $"-p {port} -c listen_addresses=127.0.0.1 -c unix_socket_directories= -c fsync=off -c max_connections=400";
        if (!Run("pg_ctl", "start", "-D", folder, "-o", options, "-l", Path.Combine(folder, "log")))
            throw new InvalidOperationException("PostgreSQL did not start");
        runningFolder = folder;
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Stop();
        return $"Host=127.0.0.1;Port={port};Username=postgres";
    }

    /// <summary>False if the program is missing.</summary>
    private static bool Run(string program, params string[] arguments)
    {
        if (Directory.Exists(DebianFolder))
            program = Directory.GetFiles(DebianFolder, program, SearchOption.AllDirectories).Max() ?? program;

        // PostgreSQL refuses to run as root
        var start =
            System.Environment.IsPrivilegedProcess && OperatingSystem.IsLinux()
                ? new ProcessStartInfo(
                    "setpriv",
                    ["--reuid=nobody", "--regid=65534", "--clear-groups", program, .. arguments]
                )
                : new ProcessStartInfo(program, arguments);
        (start.WorkingDirectory, start.RedirectStandardOutput) = (Path.GetTempPath(), true);
        try
        {
            using var process = Process.Start(start)!; // null only when a process is reused
            process.WaitForExit();
            return process.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
