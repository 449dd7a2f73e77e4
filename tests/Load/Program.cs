using Marchwyn.Tests.Load;

// dotnet run -c Release --project tests/Load -- --rooms 1000 --players 8 --seconds 60
return await LoadSettings
    .CreateCommand(LoadTest.RunAsync)
    .Parse(args)
    .InvokeAsync(new() { ProcessTerminationTimeout = null });
