/*
 * Checks how the game reads a server's date and which clock its calendar follows. The long test
 * passes through three states in order: server time while a stub server answers, the same time
 * carried over a pause, and device time once the server is gone. Each state starts from the one
 * before, so the steps cannot be reordered.
 */
namespace Marchwyn.Tests.Game.Core;

using System.Globalization;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public sealed class ClockTests : IDisposable
{
    private readonly GameWorld world = new();

    private static TimeController Clock => TimeController.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The date has a comma of its own, so a doubled header cannot be cut at the first one. The K
    /// in the format prints Z only for a UTC value, which makes the kind part of the check.
    /// </summary>
    [Theory]
    [InlineData("Fri, 18 Dec 2026 01:10:00 GMT", "2026-12-18T01:10:00Z")]
    [InlineData("Fri, 18 Dec 2026 01:10:00 GMT, Sat, 19 Dec 2026 02:20:00 GMT", "2026-12-18T01:10:00Z")]
    [InlineData("yesterday", null)]
    [InlineData(null, null)]
    public void The_servers_date_is_read(string? header, string? expected) =>
        Assert.Equal(
            expected,
            TimeController.ParseDate(header)?.ToString("yyyy-MM-ddTHH:mm:ssK", CultureInfo.InvariantCulture)
        );

    [Fact]
    public void The_calendar_goes_by_the_server_as_long_as_it_answers()
    {
        DebugController.Verbose = false;
        int ticks = 0;
        // Subscribed before the counter, so ticks are counted only if one listener's exception
        // does not stop the next.
        TimeController.OnTickAction += static () => throw new InvalidOperationException("a listener's own mistake");
        TimeController.OnTickAction += () => ticks++;
        using var server = new StubHttpServer(static request =>
        {
            request.Response.Headers["Date"] = "Thu, 01 Jan 2150 00:00:00 GMT";
            return [];
        });
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;

        world.Until(static () => Clock.ServerTimeIsAvailable);
        (var start, ticks) = (TimeController.GetServerOrLocalUtcTime(), 0);
        world.Advance(3600);
        Assert.Equal(2150, start.Year);
        Assert.Equal(3600, (TimeController.GetServerOrLocalUtcTime() - start).TotalSeconds, 1.1);
        Assert.Equal(3600, ticks, 1.1);

        server.Dispose();
        // This clock starts in the year 2000 and moves only when told to, far from the server's
        // 2150, so the two sources cannot be confused and exact equality can be asked for.
        var device = new FakeTimeProvider();
        DeviceClock.Provider = device;
        var pausedAt = TimeController.GetServerOrLocalUtcTime();
        World.Current.Pause(true);
        // Only the device clock moves during the pause, so the ten minutes must be taken from it
        // and added to the server's time.
        device.Advance(TimeSpan.FromMinutes(10));
        World.Current.Pause(false);
        Assert.Equal(pausedAt.AddMinutes(10), TimeController.GetServerOrLocalUtcTime());
        world.Until(static () => !Clock.ServerTimeIsAvailable);
        Assert.Equal(device.GetUtcNow().UtcDateTime, TimeController.GetServerOrLocalUtcTime());
    }
}
