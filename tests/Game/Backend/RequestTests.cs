namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Engine.Data;
using Marchwyn.Profile;
using Xunit;
using static OnlineGame;

public sealed class RequestTests
{
    [Fact]
    public async Task The_server_accepts_the_games_requests_about_friends_devices_and_pushes()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        var (ada, bo) = (server.AddRival("A/D?A", 10), server.AddRival("BO", 10));
        await bo.GetAsync("POST users/REX_1000/friendships");

        Client.AcceptFriend("1");
        Client.AddFriend(ada.FullName);
        Client.GetUser("A&B");
        Client.UpdateDevice("token");
        Client.SendInvitePush("friend");
        Client.SendSocialFriendsForPush(JSONObject.CreateArray(["friend"]));
        Client.AcceptShareInvite("1001", "mail");
        Client.SendTransaction("gems", 5, "purchase");
        game.Settle();
        Assert.Equal(("0", "1"), (await GetStateAsync(ada), await GetStateAsync(bo)));

        Client.DeleteFriend("1");
        game.Settle();
        Assert.Equal(("", 3), (await GetStateAsync(bo), server.Count("GET users/1000/friendships")));
        Assert.Equal(2, server.Count("POST pushes"));
        Assert.Empty(game.Warnings);

        static async Task<string> GetStateAsync(BackendClient player) =>
            (await player.GetAsync($"GET users/{player.Id}/friendships"))["friendships"] is { } list
                ? string.Concat(list.AsArray().Select(row => row?["state"]))
                : "no list";
    }

    [Fact]
    public void The_request_log_is_written_as_json_and_with_a_line_for_each_request()
    {
        string folder = Directory.CreateTempSubdirectory("profile").FullName;
        using (new GameWorld(playerFolder: folder))
        {
            var log = new ServerCommunicationLog();
            log.Add(RequestType.LeagueScore, RequestMethodeType.Put);
            log.Add(RequestType.LoadLeagueData, RequestMethodeType.Get);
            log.Export();
        }
        var json = JSONObject.Parse(File.ReadAllText(Directory.GetFiles(folder, "server_*.json").Single()));
        string[] lines = File.ReadAllLines(Directory.GetFiles(folder, "server_*.cvs").Single());
        Directory.Delete(folder, recursive: true);

        Assert.Equal((2, 1), (json?["data"]?.Count, json?["stats"]?.GetInt("PutRequests")));
        Assert.Equal(["RequestType", "LeagueScore", "LoadLeagueData"], lines.Select(line => line.Split(',')[2]));
    }
}
