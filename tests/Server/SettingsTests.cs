namespace Marchwyn.Tests.Server;

using System.Diagnostics;
using Marchwyn.Server;
using Microsoft.Extensions.DependencyInjection;
using Xunit;

public sealed class SettingsTests
{
    [Theory]
    [InlineData("--embedded --region -1 --idleSeconds 0.5 --limits:room:players 6")]
    [InlineData("--Region=-1 --idleseconds=0.5 --limits:room:players=6 --embedded=true")]
    public async Task Options_override_the_environment_and_leave_its_other_settings(string args)
    {
        Environment.SetEnvironmentVariable("Server__Region", "3");
        Environment.SetEnvironmentVariable("Server__Limits__Rooms", "7");
        try
        {
            await using var server = ServerProgram.Build(args.Split(' '));

            var settings = server.Services.GetRequiredService<ServerSettings>();
            Assert.Equal((true, -1, 0.5), (settings.Embedded, settings.Region, settings.IdleSeconds));
            Assert.Equal(
                (7, 6, 1_800),
                (settings.Limits.Rooms, settings.Limits.Room.Players, settings.Limits.Room.PropertyBytes)
            );
        }
        finally
        {
            Environment.SetEnvironmentVariable("Server__Region", null);
            Environment.SetEnvironmentVariable("Server__Limits__Rooms", null);
        }
    }

    [Fact]
    public async Task A_hosts_file_comes_before_the_options()
    {
        string path = Path.GetTempFileName();
        await File.WriteAllTextAsync(
            path,
            """{"Server": {"Port": 1, "LeagueSeats": 7, "Region": null, "Regions": [], "Limits": {"Rooms": 9, "Room": {}}}}""",
            TestContext.Current.CancellationToken
        );

        await using var server = ServerProgram.Build(["--settings", path, "--port", "2"]);

        var settings = server.Services.GetRequiredService<ServerSettings>();
        Assert.Equal((2, 7, 9), (settings.Port, settings.LeagueSeats, settings.Limits.Rooms));
        File.Delete(path);
    }

    [Theory]
    [InlineData(
        """{"Server": {"regions": ["eu"], "Limits": {"Room": {"Objetcs": 9}}}}""",
        "Room:Objetcs: there is no such"
    )]
    [InlineData("{\n\"Server\": {\"Port\": 1,", "FILE:2: Expected")]
    [InlineData("[1]", "FILE: ")]
    [InlineData("""{"Server": 27100}""", "FILE: expected settings such as")]
    [InlineData("""{"Server": {"Region": "west"}}""", "'west' at 'Server:Region'")]
    [InlineData("""{"Server": {"Region": [1]}}""", "Server:Region: expected one value")]
    [InlineData("""{"Server": {"Regions": "eu"}}""", "Server:Regions: expected a list")]
    [InlineData("""{"Server": {"Limits": 8}}""", "Server:Limits: expected settings such as")]
    [InlineData(
        """{"Server": {"Region": 1}, "Logging": {"LogLevel": {"Default": "Loud"}}}""",
        "LogLevel:Default is Loud"
    )]
    public void A_mistake_in_a_hosts_file_stops_the_start_and_is_named(string json, string expected)
    {
        string path = Path.GetTempFileName();
        File.WriteAllText(path, json);

        var refusal = Assert.Throws<ServerStartupException>(() => ServerProgram.Build(["--settings", path]));

        Assert.Contains(expected.Replace("FILE", path), refusal.Message);
        File.Delete(path);
    }

    [Theory]
    [InlineData(256, 100)]
    [InlineData(1_024, 724)]
    [InlineData(16 * 1_024, 10_000)]
    public async Task The_server_takes_no_more_players_than_could_harm_its_memory(int megabytes, int players)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(ServerProgram).Assembly.Location, "--help"])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_GCHeapHardLimit"] = $"{(long)megabytes << 20:X}" },
        };
        using var server = Process.Start(start)!; // null only when a process is reused

        string help = await server.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);

        Assert.Matches($@"--limits:players .*\[default: {players}\]", help);
    }

    [Theory]
    [InlineData("--prot 1", "--prot")]
    [InlineData("--limits:romos=1", "romos")]
    [InlineData("--port many", "many")]
    [InlineData("--port 70000", "port is 70000, expected 1 to 65535")]
    [InlineData("--clusterPort -1", "clusterPort is -1")]
    [InlineData("--address nowhere", "nowhere")]
    [InlineData("--address ::1", "expected an IPv4 address")]
    [InlineData("--settings missing.json", "missing.json")]
    [InlineData("--settings .", "denied")] // a folder
    [InlineData("--limits:refusals 0", "refusals")]
    [InlineData("--redis a --postgres Host=b --clusterCertificate missing.pem", "missing.pem")]
    public void A_wrong_option_stops_the_start_and_is_named(string args, string expected) =>
        Assert.Contains(
            expected,
            Assert.Throws<ServerStartupException>(() => ServerProgram.Build(args.Split(' '))).Message
        );
}
