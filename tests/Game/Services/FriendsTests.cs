/*
 * Checks the friends list against a test backend, between two clients in a room, and against
 * hand-written answers. A friendship starts in Requested or Pending and moves to the friends once
 * accepted; room updates then refresh the friend's data. Saved friends belong to the backend they
 * were made on.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Client;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Backend;
using Xunit;

public sealed class FriendsTests
{
    private static FriendsController Friends => FriendsController.Instance;

    [Fact]
    public async Task A_friend_from_the_backend_is_refreshed_in_a_room_and_saved_for_that_backend()
    {
        await using var server = await TestBackend.StartAsync();
        await using var otherServer = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        var (ada, bo) = (server.AddRival("ADA", 10), server.AddRival("BO", 10));
        // The friendship runs towards the player here, so it shows up as Pending, while the one
        // sent to ADA below is Requested.
        await bo.GetAsync("POST users/REX_1000/friendships");
        Friends.SearchFriend("ADA");
        Friends.AddFriendByCode(ada.FullName, "code", send: true, "");
        game.Settle();
        Assert.Equal(
            [ada.FullName, ada.FullName, bo.FullName],
            Names([.. Friends.Search, .. Friends.Requested, .. Friends.Pending])
        );

        // ADA has not answered the player's own request, so accepting her does nothing. Accepting
        // BO sends the single PUT.
        Friends.AcceptFriend(ada.FullName);
        Friends.AcceptFriend(bo.FullName);
        game.Settle();
        var friend = Assert.Single(Friends.GetFriends());
        Assert.Equal((1, 0), (server.Count("PUT friendships"), Friends.Pending.Count));

        RoomPlayer[] room =
        [
            new(2, "stranger", "Eve"),
            new(3, friend.PlayerID, "Renamed") { Properties = { ["level"] = 17, ["url"] = "face" } },
        ];
        // The array is wrapped in another one so that it arrives as one argument and not as one
        // argument per player.
        Wiring.Raise<FriendsController>(
            typeof(NetworkController),
            nameof(NetworkController.OnUpdatePlayersInRoom),
            [room]
        );
        // The friend is matched by id: level, picture and status come from the room, but the name
        // stays as it was, and the stranger is ignored.
        Assert.Equal(
            (bo.FullName, 17, "face", PlayerStatus.Online),
            (friend.PlayerName, friend.PlayerLevel, friend.AvatarUrl, friend.PlayerStatus)
        );

        SaveController.Instance.Save();
        game.Restart(otherServer);
        // The other backend has no friends for this player. Back on the first one the friend
        // returns with the saved level, but offline until seen again.
        Assert.Empty(Friends.GetFriends());
        game.Restart(server);
        Friends.LoadValues();
        var saved = Assert.Single(Friends.GetFriends());
        Assert.Equal((friend, 17, PlayerStatus.Offline), (saved, saved.PlayerLevel, saved.PlayerStatus));
    }

    [Fact]
    public async Task Another_client_sees_the_id_and_the_picture_of_a_logged_in_player()
    {
        await using var clients = await GameClients.OpenAsync();
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        ben.Run(static () =>
        {
            SocialLoginController.Service = new FakeSocialLogin { IsLoggedIn = true };
            SaveController.Instance.LoadSave();
        });
        // The id has to be among the player's properties before the rooms are joined.
        clients.Until(() => ben.Get(static () => Multiplayer.Client.LocalPlayer.Properties.ContainsKey("id")));

        clients.Play(ann, "");
        clients.Play(ben, "");

        // The first client is not logged in, so its entry is trimmed to nothing and the text
        // begins with the comma.
        Assert.Equal(
            ",4711 https://127.0.0.1:1/portrait",
            ann.Get(static () =>
                string.Join(
                    ',',
                    Multiplayer.Client.Room.Players.Select(static player =>
                        $"{player.Properties.Get<string>("id")} {new PlayerData(player).AvatarUrl}".Trim()
                    )
                )
            )
        );
    }

    [Fact]
    public void Answers_sort_friendships_by_state_and_nonsense_changes_nothing()
    {
        using var world = new GameWorld();
        Friends.AddFriendByCode("Old", "c", send: false, "face");
        Friends.AddFriendByCode("Social", "s", send: false, "");
        // State -1 is a request sent and 0 one received. The third entry has no state and belongs
        // to the known friend "c", who keeps name and picture but gains friendship id 3. State 5
        // and entries without a usable user are skipped.
        const string List = """
            {"friendships":[{"id":"1","state":-1,"user":{"rooms_id":"a","name":"A"}},
            {"id":"2","state":0,"user":{"rooms_id":"b","name":"B"}}, {"id":"3","user":{"rooms_id":"c","name":"C"}},
            {"id":"4","state":5,"user":{"rooms_id":"d","name":"D"}}, {"user":{"name":"E"}}, {"user":7}, null, 3]}
            """;

        // The list comes twice to show that repeated answers add no duplicates.
        foreach (string answer in new[] { List, List, """{"friendships":{}}""", """{"users":[1,null]}""", "[]" })
        {
            Friends.ReceivedUpdateFriendList(JSONObject.Parse(answer)!); // each is valid JSON
            Friends.ReceivedSearchResult(JSONObject.Parse(answer)!);
        }

        Assert.Equal(
            ["A", "B", "Old", "Social"],
            Names([.. Friends.Requested, .. Friends.Pending, .. Friends.Search, .. Friends.GetFriends()])
        );
        Assert.Equal("face", Friends.GetFriendById("c").AvatarUrl);
        // An empty or unknown id must delete no one, not even "Social", who has no friendship id.
        // Id 3 removes "Old".
        foreach (string friendshipId in new[] { "", "9", "3" })
            Friends.SendDeleteFriend(friendshipId);
        Assert.Equal(["Social"], Names(Friends.GetFriends()));
    }

    private static IEnumerable<string> Names(List<PlayerData> players) =>
        players.Select(static player => player.PlayerName);
}
