using Marchwyn.Tests.Load;

// dotnet run -c Release --project tests/Load -- --rooms 1000 --players 8 --seconds 60
// dotnet run -c Release --project tests/Load -- --league 10000 --seconds 10
// dotnet run -c Release --project tests/Load -- --strangers 40 --seconds 20
return await LoadSettings
    .CreateCommand(settings =>
        settings.LeaguePlayers > 0 ? LeagueLoadTest.RunAsync(settings)
        : settings.Strangers > 0 ? StrangerLoadTest.RunAsync(settings)
        : LoadTest.RunAsync(settings)
    )
    .Parse(args)
    .InvokeAsync(new() { ProcessTerminationTimeout = null });
