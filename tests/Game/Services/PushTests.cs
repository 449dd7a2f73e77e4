/*
 * Checks what push messages do in the game and what the game tells the push services. A message is
 * stored under a preference key, waits until the game is ready, and then gives its gifts and opens
 * its screen or match. The other tests cover tags, the saved token and the tracking of remote
 * messages, with FakePushService recording the calls.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class PushTests
{
    private const string PayloadKey = "Notification";

    private static PushNotificationController Push => PushNotificationController.Instance;
    private static RemoteNotificationController Remote => RemoteNotificationController.Instance;
    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    /// <summary>
    /// The order matters: the expected gains list cards, globes, gold and rubies in the same
    /// sequence.
    /// </summary>
    private static int[] Belongings =>
        [
            SkillCardController.Instance.GetSkillDataById(1051).Amount,
            CurrencyGlobe.Globes,
            CurrencyGold.Gold,
            CurrencyRuby.Rubies,
        ];

    /// <summary>
    /// Amounts may be numbers or text. A skill without a screen opens the card menu, and screens
    /// that may not be opened this way, a screen given as a number and broken JSON lead to the main
    /// screen. Unknown skills and fractional, negative or unreadable amounts bring nothing.
    /// </summary>
    [Theory]
    [InlineData(
        """{"OpenGameScreen":"Shop","GiftSkill":"1051","GiftGlobes":2,"GiftGold":"100","GiftRubies":"5"}""",
        GameScreen.Shop,
        "1 2 100 5",
        "Sword Globes Gold Rubies"
    )]
    [InlineData("""{"GiftSkill":"1051"}""", GameScreen.SkillCardMenu, "1 0 0 0", "Sword")]
    [InlineData("""{"OpenGameScreen":"OpenChest","GiftGold":"7"}""", GameScreen.MainScreen, "0 0 7 0", "Gold")]
    [InlineData(
        """{"OpenGameScreen":"Loading","GiftSkill":9,"GiftGlobes":1.5,"GiftGold":-5,"GiftRubies":"x"}""",
        GameScreen.MainScreen,
        "0 0 0 0",
        ""
    )]
    [InlineData("""{"OpenGameScreen":"3"}""", GameScreen.MainScreen, "0 0 0 0", "")]
    [InlineData("[no object", GameScreen.MainScreen, "0 0 0 0", "")]
    public void A_stored_message_opens_its_screen_and_brings_all_its_gifts(
        string payload,
        GameScreen screen,
        string gains,
        string reported
    )
    {
        using var game = new GameWorld(isStarting: true);
        var sink = new RecordingSink();
        int[] before = [];
        // Stored before the game has loaded, as for a message that launched it.
        Preferences.Set(PayloadKey, payload);
        // Taken when the save is loaded, before any gift arrives, so the later difference holds
        // the gifts alone.
        SaveController.OnSaveGameLoaded += () => before = Belongings;

        game.Until(static () => !Push.IsStartedOverNotification(), speed: 50);
        // Each gift may open its own result screen, so whatever is open is closed every second
        // until all have been shown.
        for (int second = 0; second < 12; second++)
        {
            game.Advance(1);
            Popups.CloseFeedbackScreen();
        }

        Assert.Equal(screen, MenuWorld.Screen);
        Assert.Equal(gains, string.Join(' ', Belongings.Zip(before, static (now, then) => now - then)));
        var names =
            from sent in sink.Events
            where sent.Parameters.GetText("transactionName") == "push:rewarded"
            select sent.Parameters["productsReceived"]?.Single()[0]?.GetText("name");
        Assert.Equal(reported, string.Join(' ', names));
    }

    [Fact]
    public void A_message_starts_its_match_once_the_gift_is_taken()
    {
        using var server = new StubHttpServer(static _ => "{}"u8.ToArray());
        using var game = new GameWorld(isStarting: true, serverPort: server.Port);
        NetworkController.Instance.DebugOfflineMode = true;
        Push.HandleNotificationOpened(new JSONObject { ["OpenGameScreen"] = "Battle", ["GiftGold"] = "100" });

        game.Until(static () => Popups.CurrentFeedbackScreen == FeedbackScreen.RewardResult);
        // The match must not start while the reward is still on display, even after three seconds.
        game.Advance(3);
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);

        Popups.CloseFeedbackScreen();
        game.Until(static () => MenuWorld.Screen == GameScreen.Battle, speed: 20);
    }

    /// <summary>
    /// The routine runs during the tutorial, and the message must still be stored after a restart,
    /// with no gift put in the queue.
    /// </summary>
    [Fact]
    public void A_message_waits_until_the_tutorial_is_over()
    {
        using var game = new SavedGame();
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.FirstFights;
        Push.HandleNotificationOpened(new JSONObject { ["GiftGold"] = "100" });

        Push.StartRoutine(Push.HandleStartViaNotification());
        game.Restart();

        Assert.True(Push.IsStartedOverNotification());
        Assert.False(Preferences.Has(DailyRewardController.QueueKey));
    }

    /// <summary>
    /// Reaching 999 and then 1000 gold gives two tags, and dropping back to 999 gives none. The
    /// first finished game passes no milestone; the second reports 2600 calories as 2500 and a
    /// distance of 5000 as 5.
    /// </summary>
    [Fact]
    public void Tags_tell_of_rising_balances_and_of_milestones()
    {
        using var game = new SavedGame();
        var service = new FakePushService();
        var stats = PlayerStats.Instance;

        CurrencyGold.AddGold(999 - CurrencyGold.Gold);
        CurrencyGold.AddGold(1);
        CurrencyGold.RemoveGold(1, SinkType.Chest);
        CurrencyRuby.AddRubies(50 - CurrencyRuby.Rubies);
        foreach (var (distance, calories) in new[] { (999u, 400u), (5000u, 2600u) })
        {
            stats.TotalDistanceWalked = distance;
            // Burned calories follow from the play time, so that is raised until the wanted value
            // is reached.
            while (stats.BurnedCalories < calories)
                stats.TotalPlaytimeInSeconds += 10;
            Wiring.Raise<PushNotificationController>(typeof(GameController), "OnCancelGame", true, false);
        }

        Assert.Equal(
            "Tutorial=Finished GoldReached=1-999 GoldReached=1000-1999 RubiesReached=50+ BurnedCalories=2500 TotalDistanceWalked=5",
            string.Join(' ', service.Calls)
        );
    }

    [Fact]
    public void A_token_is_saved_and_replaced_only_by_a_registration_that_succeeds()
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();
        var service = new FakePushService { RegistrationId = "token" };

        Remote.ChangedNotificationSettings(true);
        Remote.ChangedNotificationSettings(false);
        // From here on registration fails. Switching on is still tracked, but the old token must
        // stay.
        service.RegistrationId = "";
        Remote.ChangedNotificationSettings(true);
        game.Advance();
        Assert.Equal(
            ["NotificationsOn", "NotificationsOff", "NotificationsOn"],
            sink.Events.Select(static sent => sent.Name)
        );
        Assert.Single(service.Calls, "register");

        // The save is held back so that the new service is in place before loading. Its
        // registration fails too, so the token found afterwards can come only from the save.
        game.Restart(loadsSave: false);
        service = new FakePushService();
        SaveController.Instance.LoadSave();

        Assert.Equal(("token", "push user"), (Remote.PushToken, GameState.Instance.PushNotificationID));
        Assert.Equal(["Tutorial=Finished", "register"], service.Calls);
    }

    [Fact]
    public void A_remote_message_is_tracked_once_when_the_player_returns()
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();
        _ = new FakePushService { LastMessage = "Come back" };

        // The player leaves and returns twice. The message is forgotten once it is tracked, so the
        // second return finds nothing.
        foreach (bool isPaused in new[] { true, false, true, false })
            World.Current.Pause(isPaused);

        Assert.Single(sink.Events, static sent => sent.Name == "RemoteMessage");
    }
}
