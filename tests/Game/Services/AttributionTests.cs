/*
 * Checks how the source of an install is turned into a channel, stored and reported, and what
 * follows from it: tracked tokens, an influencer's friends, a partner's reward and credit for an
 * invitation. Each test creates the kind of game it needs, from a bare world to one connected to a
 * test backend. RecordingSink then shows the events, and a restart shows what was saved.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Core;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Backend;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Xunit;

public sealed class AttributionTests
{
    private static AttributionController Attribution => AttributionController.Instance;

    /// <summary>
    /// Names that are known are mapped, such as "Google" to "adwords", and a missing network
    /// becomes "unknown". "Influencer" takes the channel from the creative instead, and a name that
    /// matches nothing, like "organic posters", passes unchanged.
    /// </summary>
    [Theory]
    [InlineData(null, "unknown")]
    [InlineData("Veloura NonIncentive", "veloura_nonIncentive")]
    [InlineData("Veloura Install", "veloura")]
    [InlineData("Social Installs", "install_social")]
    [InlineData("Instagram Installs", "install_instagram")]
    [InlineData("Google Installs", "")]
    [InlineData("Organic", "organic")]
    [InlineData("Google", "adwords")]
    [InlineData("Influencer", "creative")]
    [InlineData("organic posters", "organic posters")]
    public void The_network_decides_the_channel_in_the_next_frame(string? network, string channel)
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();

        Attribution.AttributionChangedDelegate(network is null ? null : new(network, Creative: "creative"));
        // The delegate only queues the answer; nothing may be sent until the next frame has run.
        Assert.Empty(sink.Events);
        game.Advance();

        Assert.Equal(
            channel,
            string.Concat(sink.Events.Select(static sent => sent.Parameters.GetText("acquisitionChannel")))
        );
        // Just the plain install channel marks a partner's user; the non-incentive one does not.
        Assert.Equal((channel, channel == "veloura"), (Attribution.CurrentNetwork, Attribution.IsPlayerVelouraUser));
    }

    /// <summary>
    /// The second answer is still sent as "adwords", but the saved "organic" and "first" are not
    /// overwritten.
    /// </summary>
    [Fact]
    public void The_first_channel_and_tracker_stay_while_later_ones_are_only_reported()
    {
        using var game = new SavedGame();
        Attribution.StartAttribution(new("Organic", "first"));
        game.Restart();
        var sink = new RecordingSink();

        Attribution.StartAttribution(new("Google", "second"));

        Assert.Equal(("organic", "first"), (Attribution.CurrentNetwork, Attribution.CurrentTracker));
        Assert.Equal("adwords", sink.Single("installAttribution").GetText("acquisitionChannel"));
    }

    [Fact]
    public void The_tutorials_start_is_tracked_once_under_its_token_and_the_gate_drops_the_rest()
    {
        using var game = new SavedGame();
        List<string> events = [];
        for (int start = 0; start < 2; start++)
        {
            var sink = new RecordingSink();
            // Events are sent under the token listed for them. Others have no token here and must
            // not appear, which is why a single name remains after two starts.
            ServiceSettings.Current = new()
            {
                AttributionTokens = new Dictionary<string, string> { ["TutorialStarted"] = "abc123" },
            };
            // Both passes begin at the tutorial's first step, so the second one stays silent
            // because of what was saved and not because of the step.
            TutorialController.Instance.CurrentTutorialStep = 0;
            Attribution.StartAttributionService();
            events.AddRange(sink.Events.Select(static sent => sent.Name));
            game.Restart();
        }

        Assert.Equal(["abc123"], events);
    }

    [Fact]
    public void The_influencers_friends_come_from_the_tuning_file()
    {
        using var game = new GameWorld();
        Attribution.CheckInfluencer = "skald";
        // The tuning data and the influencer must be in place before the save is loaded, since
        // loading picks the friends. Of the two entries, the one whose tracker equals "skald" is
        // used.
        Balancing.Instance.ParseBalancing(
            """
            {"TrackerFriends": [
              {"InfluencerTracker": "other", "Friends": [{"PlayerID": "1", "PlayerName": "Bo"}]},
              {"InfluencerTracker": "skald", "Friends": [{"PlayerID": "2", "PlayerName": "Ulf"}]}
            ]}
            """
        );

        SaveController.Instance.LoadSave();

        Assert.Equal(["Ulf"], FriendsController.Instance.GetFriends().Select(static friend => friend.PlayerName));
    }

    /// <summary>
    /// Without a connection neither the event is sent nor the player marked as rewarded, so the
    /// request can still be made later. With one, the mark survives the restart.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_partners_reward_is_requested_only_with_a_connection(bool isOnline)
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();
        if (isOnline)
            GameServer.Ready = Task.CompletedTask;

        Attribution.SendVelouraRewardRequest();
        game.Restart();

        Assert.Equal(isOnline ? ["VelouraReward"] : [], sink.Events.Select(static sent => sent.Name));
        Assert.Equal(isOnline, Attribution.IsVelouraUserRewarded);
    }

    [Fact]
    public async Task Registration_starts_the_service_once_and_a_shared_install_credits_its_sender()
    {
        await using var server = await TestBackend.StartAsync();
        // Without a name the player is not registered yet, so the test can watch the registration
        // itself.
        using var game = new OnlineGame(server, name: null);
        var (sink, push) = (new RecordingSink(), new FakePushService());

        game.EnterName("Rex");
        game.Until(static () => ServerCommunicationController.Instance.IsRegisteredOnServer);
        // Loads the save again after registration; the service must not start a second time, which
        // Single on "appLoaded" confirms.
        SaveController.Instance.LoadSaveRefresh();
        string sender = $"{server.AddRival("BO", 10).Id}";
        // The click label carries the sender's id, and the backend must receive one invite for
        // exactly that id.
        Attribution.StartAttribution(new("Share mail", ClickLabel: sender));
        game.Settle();

        var loaded = sink.Single("appLoaded");
        Assert.Equal(["playerName", "userIDFromServer", "adid", "platform"], loaded.Names);
        Assert.Equal(GameState.Instance.UserIdFromServer, loaded.GetText("userIDFromServer"));
        Assert.Equal(Multiplayer.Client.LocalPlayer.UserId, loaded.GetText("adid"));
        Assert.Equal(1, server.Count("POST invites/" + sender));
        Assert.Contains("InstallFrom=Share mail", push.Calls);
    }
}
