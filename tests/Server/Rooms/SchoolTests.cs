namespace Marchwyn.Tests.Server;

using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Xunit;
using static LiveServer;

/// <summary>As many players behind one address as may be there, who all press play at once.</summary>
public sealed class SchoolTests
{
    private const int Calls = 10;

    private static readonly PropertyTable Tier = new() { ["Tier"] = 1 };

    [Fact]
    public async Task Two_hundred_players_behind_one_address_meet_play_and_change_rooms_without_a_refusal()
    {
        await using var server = new LiveServer { Options = ["--limits:loopback=true"] };
        await server.InitializeAsync();
        var players = Enumerable.Range(0, 200).Select(_ => new TestPlayer(new RoomsSettings { Port = server.Port }));
        TestPlayer[] school = [.. players];
        foreach (var player in school)
        {
            // as the game does
            player.Client.RandomJoinFailed += _ =>
                player.Client.CreateRoom($"{Guid.NewGuid()}", new RoomOptions { Properties = new(Tier) });
            player.Client.Connect();
        }
        Until(() => school.All(player => player.Client.State == ClientState.InLobby), school);

        for (int match = 0; match < 3; match++)
        {
            Array.ForEach(school, player => player.Client.JoinRandomRoom(8, Tier));
            Until(() => school.All(player => player.Client.Room.Players.Count > 1 && player.Client.IsInRoom), school);
            Play(school, $"Match{match}");
            Array.ForEach(school, player => player.Client.LeaveRoom());
            Until(() => school.All(player => player.Client.State == ClientState.InLobby), school);
        }

        string[] refusals = ["failed", "disconnected", "no join"];
        Assert.DoesNotContain(
            school.SelectMany(player => player.Events),
            note => Array.Exists(refusals, note.StartsWith)
        );
        Array.ForEach(school, player => player.Dispose());
    }

    /// <summary>Everybody hears all others of his room.</summary>
    private static void Play(TestPlayer[] school, string method)
    {
        for (int call = 0; call < Calls; call++)
        {
            Array.ForEach(school, player => player.Client.Call(1000, method, CallTarget.Others, call));
            Poll(school);
            Thread.Sleep(50);
        }
        Until(
            () =>
                school.All(player =>
                    player.Events.Count(note => note.Contains(method)) == Calls * (player.Client.Room.Players.Count - 1)
                ),
            school
        );
    }
}
