/*
 * Follows a login with a social account from the tap to its effects on reward, quest, backend,
 * room and picture. Login only starts the attempt: it stays open until the fake provider accepts
 * or refuses, the player gives up or time runs out. Tests therefore call Login, do what should
 * happen meanwhile, let the provider answer and advance the game. The provider has to be set as
 * the controller's service once the game exists, and again after a restart.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Engine.SceneManagement;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Backend;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class SocialLoginTests
{
    private const string Avatar = "panelTopBar/Player/Avatar";

    private readonly FakeSocialLogin provider = new();

    private static SocialLoginController Social => SocialLoginController.Instance;
    private static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;
    private static bool IsSpinning => MainUIController.Instance.WaitingSpinner.Object.IsActive;

    /// <summary>
    /// Null when no Connect quest is among the unrewarded ones, as is the case without a provider.
    /// </summary>
    private static Quest? LoginQuest =>
        QuestController
            .Instance.GetListOfNonRewardedQuests()
            .Find(static quest => quest.QuestType == QuestType.Connect);

    [Fact]
    public async Task The_first_login_pays_once_even_if_the_game_is_killed_and_tells_the_backend_once()
    {
        await using var server = await TestBackend.StartAsync();
        using var game = new OnlineGame(server);
        provider.Friends.Add(new SocialUser("12", "Ulf Dahl", "Ulf", ""));
        SocialLoginController.Service = provider;
        // Both are read before the login, since the checks below count from here.
        var (gold, updates) = (CurrencyGold.Gold, server.Count("PUT user"));
        var sink = new RecordingSink();

        Social.Login();
        provider.Accept();
        game.Until(static () => FriendsController.Instance.IsFriend("12"));
        // Loading the friends again must not send the user to the backend a second time.
        Social.LoadFriendList();
        game.Advance(0.2);
        game.Settle();
        Assert.Equal((updates + 1, QuestState.Done), (server.Count("PUT user"), LoginQuest?.QuestState));
        Assert.Equal(
            ["social:login socialLogin TRADE AfterTutorial/Options: Gold GRIND 1000 for Gold GRIND 0"],
            sink.Transactions
        );
        // 4711 is the id of the fake's user. It has to reach the league entry that the backend
        // returns.
        Assert.Equal("4711", ShownToRivals());

        // The game ends with the quest done but its gold not yet added, so the new run has to make
        // up for it.
        game.Restart(server);
        SocialLoginController.Service = provider;
        game.Watch(() => CurrencyGold.Gold > gold);
        // Another load of the save must not pay again, which the exact sum at the end would show.
        SaveController.Instance.LoadSave();
        // The restarted game finds its login again without a new answer from the provider.
        game.Until(static () => Social.SocialId == "4711");
        // Logging out takes the id from the league entry, and a second login brings no second
        // reward.
        Social.Logout();
        Assert.Empty(ShownToRivals());
        Social.Login();
        provider.Accept();
        game.Until(static () => Social.User is not null);

        Assert.False(DailyRewardController.Instance.IsShowingRewards);
        Assert.Equal(gold + 1000, CurrencyGold.Gold);

        // The first Settle lets updates under way reach the backend before the league is asked
        // for, the second lets the answer arrive.
        string ShownToRivals()
        {
            game.Settle();
            OnlineGame.Client.GetLeagueData(true);
            game.Settle();
            return OnlineGame.League.GetPlayerScoreEntry().SocialId;
        }
    }

    [Fact]
    public void A_login_leaves_the_room_and_its_identity_alone_and_publishes_id_and_picture_outside_it()
    {
        using var world = new MenuWorld();
        SocialLoginController.Service = provider;
        var client = Multiplayer.Client;
        string userId = client.LocalPlayer.UserId;
        // The login begins before the room is created and is accepted inside it, so the answer
        // falls in the middle of a stay in the room. It must neither end that stay nor change the
        // user id, and it publishes nothing there.
        Social.Login();
        client.CreateRoom("Hall", new());
        provider.Accept();
        world.Advance(0.2);
        Assert.Equal(("4711", true, userId), (Social.SocialId, client.IsInRoom, client.LocalPlayer.UserId));
        Assert.Equal((null, null), Published());

        client.LeaveRoom();
        Social.LoadFriendList();
        world.Advance(0.2);
        Assert.Equal(("4711", provider.User.PictureUrl), Published());
        Assert.Equal(provider.User.PictureUrl, SocialLoginController.GetPictureUrl(client.LocalPlayer));
        // Without a provider no picture is offered, even though the player's properties still hold
        // its address.
        SocialLoginController.Service = null;
        Assert.Empty(SocialLoginController.GetPictureUrl(client.LocalPlayer));

        Social.Logout();
        Assert.Equal((null, null), Published());

        SocialLoginController.Service = provider;
        // A player can write any address into his properties. It stays there as written, but
        // GetPictureUrl returns an empty text for one that is not the provider's, so that the game
        // doesn't load it.
        client.SetPlayerProperties(new() { ["url"] = "http://192.168.0.1/reboot" });
        Assert.Equal("http://192.168.0.1/reboot", Published().Item2);
        Assert.Empty(SocialLoginController.GetPictureUrl(client.LocalPlayer));

        (string?, string?) Published() =>
            (client.LocalPlayer.Properties.Get<string>("id"), client.LocalPlayer.Properties.Get<string>("url"));
    }

    [Fact]
    public void Avatar_and_quest_offer_the_login_only_with_a_provider_and_every_wait_for_it_can_end()
    {
        using var world = new MenuWorld();
        world.Tap(Avatar);
        world.Advance(1);
        Assert.Equal((FeedbackScreen.None, null), (Popup, LoginQuest));

        SocialLoginController.Service = provider;
        Social.Logout();
        world.Tap(Avatar);
        world.Advance(1);
        Assert.Equal((FeedbackScreen.SocialLogin, QuestState.Open), (Popup, LoginQuest?.QuestState));

        var notice = Scenes.Find<UISocialNotice>()!; // the start scene has it
        (Action, bool)[] endings =
        [
            (() => world.Tap("Spinner"), false),
            (() => world.Press("Escape"), false),
            (() => world.Advance(121), true),
            (provider.Refuse, true),
        ];
        // The player himself ends the first two waits and gets no notice. A wait that runs out,
        // here within 121 seconds, and a refusal are reported on the screen.
        foreach (var (end, isReported) in endings)
        {
            MenuWorld.Tap(Scenes.Find<UISocialLogin>()!.SocialLoginButton.Object, () => world.Advance()); // it is open
            world.Advance(0.5);
            Assert.True(IsSpinning && Social.IsTryingToConnectToSocial);

            end();
            world.Advance(0.2);
            Assert.False(IsSpinning || Social.IsTryingToConnectToSocial || Social.HasReceiveLoginReward);
            // Each ending also cancels the request at the provider, so that a late answer can't
            // log the player in.
            Assert.True(provider.Cancellation.IsCancellationRequested);
            Assert.Equal(isReported, notice.Line.IsActive);
            // The notice has to be gone before the next round, or it would be taken for one of
            // that round.
            world.Advance(notice.Seconds);
        }
        // One attempt for each tap: an ended wait neither blocks the next login nor tries again by
        // itself.
        Assert.Equal(endings.Length, provider.Attempts);
    }

    [Fact]
    public void The_settings_show_the_players_picture_until_he_logs_out()
    {
        using var world = new MenuWorld();
        SocialLoginController.Service = provider;
        MainUIController.Instance.OpenScreen(GameScreen.Settings);
        var page = Scenes.Find<UIStatisticsScreen>()!; // just opened
        page.ActionShowSocialSettings(true);
        var picture = page.GoSocialSettings.GetInChildren<SocialAvatarImage>()!.SocialAvatar;
        // The sprite shown before the login serves as the measure for both checks: the login must
        // replace it and the logout bring it back.
        var invitation = picture.Sprite;

        Social.Login();
        provider.Accept();
        world.Advance(1);
        // the login's reward has led to the cards
        MainUIController.Instance.OpenScreen(GameScreen.Settings);
        page.ActionShowSocialSettings(true);
        Assert.NotEqual(invitation, picture.Sprite);
        Social.Logout();

        // No time passes after the logout, so the picture has to change within that call.
        Assert.Equal(invitation, picture.Sprite);
    }
}
