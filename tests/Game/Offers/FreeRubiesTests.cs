/*
 * The tests start tasks on the controller, move a saved game's clock forward and check how many
 * rubies were earned. A started task is paid after a wait of 30 seconds, so they advance 29 to
 * stay inside it and 31 to pass it. TaskServices records what was opened or shared and can be told
 * to fail. Restart stands for closing the game: services set on the old run are given again
 * afterwards, while the rubies are expected to survive.
 */
namespace Marchwyn.Tests.Game.Offers;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tests.Game.Services;
using Xunit;
using static Marchwyn.Services.PreOfferwallType;

public sealed class FreeRubiesTests : IDisposable
{
    /// <summary>
    /// Field initializers run in this order, and it matters: the game must exist before the
    /// services register with it and before the starting rubies are read.
    /// </summary>
    private readonly SavedGame game = new();
    private readonly TaskServices services = new();
    private readonly int rubiesAtStart = CurrencyRuby.Rubies;

    private static PreOfferwallController Tasks => PreOfferwallController.Instance;
    /// <summary>
    /// Measured against the value from before the test, so it also holds after a restart and
    /// whatever a new player starts with.
    /// </summary>
    private int Earned => CurrencyRuby.Rubies - rubiesAtStart;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_page_pays_once_whoever_opens_it()
    {
        Tasks.StartAction(SocialLike);
        game.Advance(29);
        Assert.Equal((0, "https://page.test/"), (Earned, services.Sent.Single()));
        game.Advance(2);
        Assert.Equal(5, Earned);

        // even when the list itself is lost
        game.Restart(editFile: static file => file[PreOfferwallController.Key] = null);
        // The restarted game needs its page and share service again. What this one records isn't
        // checked; only the rubies count here.
        _ = new TaskServices();
        // The page is opened directly, then as a task, and the list is read as well. None of these
        // may pay a second time, so the total stays at 5.
        ShareController.Instance.SocialPageLike();
        Tasks.StartAction(SocialLike);
        Tasks.GetOfferList();
        game.Advance(31);

        Assert.Equal((5, PreOfferwallState.Done), (Earned, Tasks.Find(SocialLike)?.State));
    }

    [Fact]
    public void Five_shares_pay_and_a_failed_one_does_not_count()
    {
        Player.Instance.PlayerName = "Åsa/../x";
        // A failed share must leave the task stopped, otherwise its wait would run out and pay.
        services.Fails = true;
        Tasks.StartAction(NativeShare);
        Assert.False(Tasks.IsTaskRunning(NativeShare));
        services.Fails = false;

        // The sixth share still runs its wait but adds nothing: 5 * Math.Min(6, 5) is 25, the same
        // as after the fifth.
        for (int share = 1; share <= 6; share++)
        {
            Tasks.StartAction(NativeShare);
            game.Advance(20);
            Assert.True(Tasks.IsTaskRunning(NativeShare));
            // the device's clock stands still, so this begins the wait anew
            Tasks.CheckForFinishedTasks();
            game.Advance(31);
            Assert.Equal(5 * Math.Min(share, 5), Earned);
        }

        // The name is put in upper case and then escaped. Its slashes become %2F, so they can't
        // add segments to the path of the link.
        Assert.EndsWith(" play.test/nt/%C3%85SA%2F..%2FX", services.Sent[^1]);
        Assert.Equal(0, Tasks.Find(ChatAppShare)?.TaskReward.RewardValue);
    }

    [Theory]
    [InlineData(SocialShare, "messenger", "/so/", 5)]
    [InlineData(ChatAppShare, "chat", "/ch/", 5)]
    [InlineData(NativeShareEverywhere, "", "/", 0)]
    public void An_invitation_goes_to_its_app_with_its_path(PreOfferwallType type, string app, string path, int paid)
    {
        Player.Instance.PlayerName = "REX";
        Assert.False(PreOfferwallController.IsAvailable(type));
        // Just the app of this row counts as installed, so the share has to find the right package
        // by the task's type.
        AppPackageController.IsInstalled = package => package == app;
        var apps = new SceneObject("Apps").Add<AppPackageController>();
        (apps.SocialMessengerPackage, apps.ChatAppPackage) = ("messenger", "chat");
        game.Advance();

        // The last row has no app and no reward: the invitation is still sent, with an empty
        // target and a bare path, but earns 0.
        Tasks.StartAction(type);
        game.Advance(31);

        Assert.EndsWith($" play.test{path}REX", services.Sent.Single());
        Assert.Equal((app, paid), (services.TargetApp, Earned));
    }

    [Fact]
    public void Without_the_messenger_the_provider_invites()
    {
        // No messenger is installed here, so the invitation must take the other route, through the
        // login provider, and leave the share service unused.
        var provider = new FakeSocialLogin { CanInvite = true };
        SocialLoginController.Service = provider;

        Tasks.StartAction(SocialShare);
        game.Advance(31);

        Assert.Equal(("https://play.test/ https://play.test/invite.png", 5), (provider.Invitations.Single(), Earned));
        Assert.Empty(services.Sent);
    }

    [Fact]
    public void A_login_that_the_game_was_killed_before_hearing_of_still_pays_once()
    {
        var provider = new FakeSocialLogin { IsLoggedIn = true };
        // The task is begun but the game restarts before any login is reported. On the next start
        // the provider says it is logged in, and reading the list pays 10. The second run repeats
        // this and must leave the total at 10.
        Tasks.TaskClicked(SocialConnect, hasOwnTimer: true);
        for (int run = 0; run < 2; run++)
        {
            game.Advance();
            game.Restart();
            SocialLoginController.Service = provider;
            Tasks.GetOfferList();
            Assert.Equal(10, Earned);
        }
    }

    [Fact]
    public void The_list_holds_every_kind_that_is_not_hidden_with_its_shown_reward()
    {
        // A negative priority hides a task, so its reward is missing from the list below.
        Tasks.Find(ActivatePush)?.Priority = -1;

        Assert.Equal(
            [5, 10, 5, 5, 5, 1, 300, 500, 500],
            Tasks.GetOfferList().Select(static task => task.TaskReward.RewardValue)
        );
    }

    [Theory]
    [InlineData(10, 20)]
    [InlineData(40, 0)]
    public void A_wait_goes_on_while_the_game_is_closed(int closedSeconds, float secondsLeft)
    {
        // Of the 30 seconds, 10 pass while the game is closed and 20 remain: after 19 the task
        // still runs, and 1.1 more end it. With 40 closed the wait is already over, so Math.Max
        // keeps the first step at 0.
        Tasks.StartAction(NativeShare);
        game.Advance();
        game.Restart(TimeSpan.FromSeconds(closedSeconds));

        game.Advance(Math.Max(secondsLeft - 1, 0));
        Assert.Equal(secondsLeft > 0, Tasks.IsTaskRunning(NativeShare));
        game.Advance(1.1);

        Assert.Equal(5, Earned);
    }

    [Theory]
    [InlineData(ActivatePush)]
    [InlineData(SocialConnect)]
    [InlineData(RewardedVideo)]
    public void A_task_that_was_not_fulfilled_opens_again_without_pay(PreOfferwallType type)
    {
        // The tasks are clicked but nothing fulfils them: no token, no login, no finished video.
        // After the wait they must be open again, not done.
        Tasks.TaskClicked(type, hasOwnTimer: true);
        Tasks.CheckForFinishedTasks();
        game.Advance(31);

        Assert.Equal((0, PreOfferwallState.Open), (Earned, Tasks.Find(type)?.State));
    }

    [Fact]
    public void A_login_a_push_token_and_a_watched_video_each_pay_once()
    {
        Preferences.Set("HasSocialLoginReward", 1);
        RemoteNotificationController.Instance.LoadValues(new JSONObject { ["pushToken"] = "token" });
        // Read once the login flag and the push token are in place, so that both can be paid. The
        // video is paid through the ad callback below.
        Tasks.GetOfferList();
        Tasks.InRewardedVideoTask = true;
        AdsController.Instance.HandleOnRewardedAdClosed(isFinished: true);
        game.Advance(32);
        game.Restart();
        Tasks.GetOfferList();

        // The login gives 10, the token 5 and the video 1. The restart and the second reading of
        // the list must add nothing.
        Assert.Equal(10 + 5 + 1, Earned);
    }
}
