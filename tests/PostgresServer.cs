namespace Marchwyn.Tests;

using System.ComponentModel;
using System.Diagnostics;
using Npgsql;

/// <summary>One PostgreSQL for all tests of a process, started on first use.</summary>
internal static class PostgresServer
{
    private const string DebianFolder = "/usr/lib/postgresql";

    private static readonly bool IsRoot = System.Environment.IsPrivilegedProcess && OperatingSystem.IsLinux();

    /// <summary>For root, PostgreSQL runs as another user, who may be kept out of root's temporary folder.</summary>
    private static readonly string ParentFolder = IsRoot ? "/tmp" : Path.GetTempPath();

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
        string folder = Path.Combine(ParentFolder, $"marchwyn-postgres-{Guid.NewGuid():N}");
        int port = Ports.Free();
        if (
            Run("initdb", "-D", folder, "-U", "postgres", "--auth=trust", "--no-sync", "--encoding=UTF8", "--locale=C")
            is not { } exitCode
        )
            return null;
        string options =
            $"-p {port} -c listen_addresses=127.0.0.1 -c unix_socket_directories= -c fsync=off -c max_connections=400";
        if (
            exitCode != 0
            || Run("pg_ctl", "start", "-t", "300", "-D", folder, "-o", options, "-l", Path.Combine(folder, "log")) != 0
        )
            throw new InvalidOperationException("PostgreSQL did not start");
        runningFolder = folder;
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Stop();
        return $"Host=127.0.0.1;Port={port};Username=postgres";
    }

    /// <summary>The exit code; null if the program is missing.</summary>
    private static int? Run(string program, params string[] arguments)
    {
        if (Directory.Exists(DebianFolder))
            program = Directory.GetFiles(DebianFolder, program, SearchOption.AllDirectories).Max() ?? program;

        // PostgreSQL refuses to run as root
        var start = IsRoot
            ? new ProcessStartInfo(
                "setpriv",
                ["--reuid=nobody", "--regid=65534", "--clear-groups", program, .. arguments]
            )
            : new ProcessStartInfo(program, arguments);
        (start.WorkingDirectory, start.RedirectStandardOutput) = (ParentFolder, true);
        try
        {
            using var process = Process.Start(start)!; // null only when a process is reused
            process.WaitForExit();
            return process.ExitCode;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
