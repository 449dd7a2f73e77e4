namespace Marchwyn.Server;

using System.Net;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;
using Microsoft.AspNetCore.Connections;

/// <summary>The server: on its own by <c>dotnet run --project src/Server</c>, or as a second process of the game.</summary>
public static class ServerProgram
{
    public static async Task<int> RunAsync(string[] args)
    {
        try
        {
            var commandLine = new ServerCommandLine(args);
            if (commandLine.TryPrintInformation())
                return 0;
            await using var server = Build(commandLine);
            return await RunAsync(server);
        }
        catch (ServerFault fault)
        {
            await Console.Error.WriteLineAsync(fault.Message);
            return 1;
        }
    }

    private static async Task<int> RunAsync(WebApplication server)
    {
        var settings = server.Services.GetRequiredService<ServerSettings>();
        try
        {
            await server.RunAsync();
            return 0;
        }
        catch (IOException taken) when (taken.InnerException is AddressInUseException)
        {
            // two games that start at once both bring a server: one of them serves both
            if (settings.Embedded)
                return 0;
            throw new ServerFault(
                $"port {settings.Port} is taken: does a server run already? --port chooses another one"
            );
        }
    }

    /// <summary>The whole server, ready to start; tests start several in one process.</summary>
    public static WebApplication Build(string[] args) => Build(new ServerCommandLine(args));

    private static WebApplication Build(ServerCommandLine commandLine)
    {
        var builder = WebApplication.CreateSlimBuilder(
            new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory }
        );
        builder.Configuration.AddInMemoryCollection(commandLine.ToConfiguration());
        var settings = Read(builder.Configuration);
        var tuning = TuningFile.Load(settings.Tuning);

        builder.Services.AddSingleton(settings);
        builder.Services.AddSingleton(tuning);
        builder.Services.AddSingleton(TimeProvider.System);
        builder.Services.AddSingleton<Presence>();
        builder.Services.AddRooms();
        // what keeps the server from starting is told once, by RunAsync
        builder.Logging.AddFilter("Microsoft.Extensions.Hosting.Internal.Host", LogLevel.None);
        if (settings.Embedded)
        {
            builder.Services.AddSingleton<IHostLifetime, EmbeddedLifetime>();
            builder.Configuration["Logging:LogLevel:Default"] = "Warning";
        }

        builder.UseOrleans(silo => ClusterSetup.Configure(silo, settings));
        builder.WebHost.ConfigureKestrel(kestrel => Listen(kestrel, settings));

        var server = builder.Build();
        server.MapRequests();
        return server;
    }

    private static ServerSettings Read(IConfiguration configuration)
    {
        try
        {
            var settings =
                configuration
                    .GetSection("Server")
                    .Get<ServerSettings>(binder => binder.ErrorOnUnknownConfiguration = true)
                ?? new();
            if (settings.Address.Length > 0 && !IPAddress.TryParse(settings.Address, out _))
                throw new ServerFault($"{settings.Address}: expected an address such as 192.168.1.20");
            if (settings.Limits is { MessagesPerSecond: < 1 } or { BytesPerSecond: < 1 } or { Refusals: < 1 })
                throw new ServerFault("limits: expected at least 1 for messagesPerSecond, bytesPerSecond and refusals");
            return settings;
        }
        catch (InvalidOperationException slip)
        {
            throw new ServerFault($"settings: {slip.Message}");
        }
    }

    private static void Listen(
        Microsoft.AspNetCore.Server.Kestrel.Core.KestrelServerOptions kestrel,
        ServerSettings settings
    )
    {
        kestrel.AddServerHeader = false;
        if (settings.Address.Length > 0)
            kestrel.Listen(IPAddress.Parse(settings.Address), settings.Port);
        else if (settings.Embedded)
            kestrel.ListenLocalhost(settings.Port);
        else
            kestrel.ListenAnyIP(settings.Port);
    }
}
