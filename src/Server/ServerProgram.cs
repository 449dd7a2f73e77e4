namespace Marchwyn.Server;

using System.Runtime.InteropServices;
using Marchwyn.Server.Backend;
using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;
using Microsoft.AspNetCore.Connections;

/// <summary>
/// The server's entry point, for <c>dotnet run --project src/Server</c> and for the game's embedded server.
/// </summary>
public static class ServerProgram
{
    private static readonly TimeSpan StopTimeout = TimeSpan.FromSeconds(7);

    public static async Task<int> RunAsync(string[] args)
    {
        try
        {
            if (args is ["gift", var player, var currency, var amount, .. var options])
                return await GiveAsync(player, currency, amount, options);
            var commandLine = new ServerCommandLine(args);
            if (commandLine.TryPrintInformation())
                return 0;
            await using var server = Build(commandLine, TimeProvider.System, TimeProvider.System);
            await RunAsync(server);
            return Environment.ExitCode;
        }
        catch (ServerStartupException exception)
        {
            await Console.Error.WriteLineAsync(exception.Message);
            return 1;
        }
    }

    private static async Task<int> GiveAsync(string player, string currency, string amount, string[] options)
    {
        await using var server = Build(options);
        try
        {
            server.Services.GetRequiredService<BackendDatabase>().RequireExisting();
            Console.WriteLine(await server.Services.GetRequiredService<Gifts>().GiveAsync(player, currency, amount));
            return 0;
        }
        catch (Exception exception) when (BackendDatabase.IsFailure(exception))
        {
            throw new ServerStartupException($"the database: {exception.GetBaseException().Message}");
        }
    }

    private static async Task RunAsync(WebApplication server)
    {
        var settings = server.Services.GetRequiredService<ServerSettings>();
        server.Lifetime.ApplicationStopping.Register(() => _ = EndAsync());
        var terminalClosed = settings.Embedded ? null : StopWithTerminal(server);
        try
        {
            await server.StartAsync();
            await server.WaitForShutdownAsync();
        }
        catch (OperationCanceledException) when (server.Lifetime.ApplicationStopping.IsCancellationRequested)
        {
            // it was told to stop while it started
        }
        catch (IOException exception) when (settings.Embedded && exception.InnerException is AddressInUseException)
        {
            // two games that start at once each start a server; the one that got the port serves both
        }
        catch (Exception exception) when (Describe(exception, settings) is { } failure)
        {
            // stopping may take longer than the process lasts
            await Console.Error.WriteLineAsync(failure);
            Environment.ExitCode = 1;
        }
        // it lasts as long as the process: on Windows, disposing of it would wait for its handler
        GC.KeepAlive(terminalClosed);
    }

    /// <summary>Closing the server's terminal ends it too. Its players are told, as with Ctrl+C.</summary>
    private static PosixSignalRegistration StopWithTerminal(WebApplication server) =>
        PosixSignalRegistration.Create(
            PosixSignal.SIGHUP,
            signal =>
            {
                signal.Cancel = true;
                server.Lifetime.StopApplication();
                // Windows kills the process as soon as this returns
                if (OperatingSystem.IsWindows())
                    Thread.Sleep(StopTimeout);
            }
        );

    private static string? Describe(Exception exception, ServerSettings settings) =>
        exception switch
        {
            ServerStartupException => exception.Message,
            AddressInUseException => $"clusterPort {settings.ClusterPort} is in use",
            IOException { InnerException: AddressInUseException } =>
                $"port {settings.Port} is in use: is a server already running? A game's own one ends a minute after the game. "
                    + "--port chooses another port",
            _ => null,
        };

    /// <summary>
    /// Ends the process if the server doesn't stop: Orleans waits for minutes when Redis or the other servers are out of
    /// reach. The players have been told at once.
    /// </summary>
    private static async Task EndAsync()
    {
        await Task.Delay(StopTimeout);
        Environment.Exit(Environment.ExitCode);
    }

    /// <summary>Builds the server without starting it; tests run several in one process.</summary>
    public static WebApplication Build(
        string[] args,
        TimeProvider? backendTime = null,
        TimeProvider? roomTime = null
    ) => Build(new ServerCommandLine(args), backendTime ?? TimeProvider.System, roomTime ?? TimeProvider.System);

    private static WebApplication Build(ServerCommandLine commandLine, TimeProvider backendTime, TimeProvider roomTime)
    {
        var builder = CreateBuilder();
        SettingsReader.AddSources(builder.Configuration, commandLine.ToConfiguration());
        var settings = SettingsReader.Read(builder.Configuration);
        var tuning = TuningFile.Load(settings);

        builder.Services.AddSingleton(settings);
        builder.Services.AddSingleton(tuning);
        builder.Services.AddSingleton(TimeProvider.System);
        builder.Services.AddSingleton<IdleShutdown>();
        builder.Services.AddSingleton<ServerStatus>();
        builder.Services.AddSingleton<Refusals>();
        builder.Services.AddRooms(roomTime);
        builder.Services.AddBackend(backendTime);
        // RunAsync reports a startup error; the host would log it a second time
        builder.Logging.AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
        if (settings.Embedded)
            ConfigureEmbedded(builder);
        builder.UseOrleans(silo => ClusterSetup.Configure(silo, settings));
        HttpConnections.Use(builder, settings);

        var server = builder.Build();
        server.MapEndpoints();
        LogLifetime(server, settings);
        return server;
    }

    private static WebApplicationBuilder CreateBuilder()
    {
        try
        {
            return WebApplication.CreateSlimBuilder(
                new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory }
            );
        }
        catch (Exception exception) when (ServerStartupException.IsFilesFault(exception))
        {
            throw ServerStartupException.ForFile("appsettings.json", exception);
        }
    }

    private static void ConfigureEmbedded(WebApplicationBuilder builder)
    {
        builder.Services.AddSingleton<IHostLifetime, EmbeddedLifetime>();
        builder.Configuration["Logging:LogLevel:Default"] = "Warning";
        // a web page can give its own name the address of this machine
        builder.Configuration["AllowedHosts"] = "localhost;127.0.0.1;[::1]";
    }

    private static void LogLifetime(WebApplication server, ServerSettings settings)
    {
        string address = settings.Address.Length > 0 ? settings.Address : "all addresses";
        server.Lifetime.ApplicationStarted.Register(() =>
            server.Logger.LogInformation(
                "listening on port {Port} (TCP and UDP) of {Address}, with the database {Database}",
                settings.Port,
                address,
                server.Services.GetRequiredService<BackendDatabase>().Name
            )
        );
        server.Lifetime.ApplicationStopping.Register(() => server.Logger.LogInformation("stopping"));
        server.Lifetime.ApplicationStopped.Register(() => server.Logger.LogInformation("stopped"));
    }
}
