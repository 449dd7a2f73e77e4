/*
 * Covers what leaves the game through shares and links, and the rubies paid for it. The
 * constructor loads the save, notes the rubies as a baseline and replaces the browser with a list,
 * so that no test opens a real page. Reward tests advance the world and compare what has been
 * earned since, while link tests compare the addresses in the list.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public sealed class ShareTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly List<string> opened = [];
    private readonly long rubies;

    public ShareTests()
    {
        // The save has to be loaded before the rubies are read, or the baseline would not be that
        // of the loaded player.
        SaveController.Instance.LoadSave();
        rubies = CurrencyRuby.Rubies;
        WebLinks.Browser = address => opened.Add(address.AbsoluteUri);
    }

    private static ShareController Share => ShareController.Instance;
    private long Earned => CurrencyRuby.Rubies - rubies;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_page_pays_once_and_shares_pay_after_their_wait_up_to_the_cap()
    {
        // Without a page address there is nothing to open, and so nothing is paid.
        Share.SocialPageLike();
        Assert.Equal(0, Earned);
        ServiceSettings.Current = new() { PageUrl = "https://page.example/" };
        Share.SocialPageLike();
        Share.SocialPageLike();
        // The page opens both times but pays its 5 rubies only the first time.
        Assert.Equal((5, 2), (Earned, opened.Count));
        Assert.False(Share.SaveValues().Has("StartTimeForShareRewardTimer"));

        Share.SetRewardTimer();
        world.Advance(30);
        // A second share during the wait does not start it again: the reward is still missing 63
        // seconds after the first share and there after 66, though only 36 have passed since the
        // second.
        Share.SetRewardTimer();
        world.Advance(33);
        Assert.Equal(5, Earned);
        world.Advance(3);
        Assert.Equal((10, false), (Earned, Share.IsShareRewardPending));

        // These bring the count to the cap. After that neither a new timer nor a direct call for
        // the reward may pay or leave a wait pending.
        for (int i = 0; i < 5; i++)
            Share.IncreaseShareRewardCount();
        Share.SetRewardTimer();
        Share.AddReward();
        Assert.Equal((10, false), (Earned, Share.IsShareRewardPending));
    }

    /// <summary>
    /// With 30 seconds gone 35 are left, 65 in all. A wait long over, one that starts in the future
    /// and one that can't be read all end after 5 seconds, so a changed clock can't hold the reward
    /// back.
    /// </summary>
    [Theory]
    [InlineData(30, 35)]
    [InlineData(120, 5)]
    [InlineData(-90, 5)]
    [InlineData(null, 5)] // a number that is no time
    public void A_loaded_wait_goes_on_and_pays_once(int? elapsedSeconds, int dueSeconds)
    {
        // The provider is set first because the start is worked out from DeviceClock.Now.
        DeviceClock.Provider = new FakeTimeProvider();
        long start = elapsedSeconds is { } seconds ? DeviceClock.Now.AddSeconds(-seconds).ToBinary() : long.MaxValue;
        Share.LoadValues(
            new JSONObject { ["ShareRewardIsPending"] = true, ["StartTimeForShareRewardTimer"] = $"{start}" }
        );
        SaveController.Instance.LoadSave();
        // Loading twice must not leave two waits running, which would pay 10 instead of 5.
        SaveController.Instance.LoadSave();

        // One second before the due time and one second after it enclose the moment of payment.
        world.Advance(dueSeconds - 1);
        Assert.Equal(0, Earned);
        world.Advance(2);
        Assert.Equal(5, Earned);
    }

    [Theory]
    [InlineData(true, "Link copied")]
    [InlineData(false, "could not")]
    public void A_line_on_the_screen_tells_what_became_of_a_share(bool works, string line)
    {
        var clipboard = new Clipboard(works);
        ShareController.Service = clipboard;
        var notice = Scenes.Find<UISocialNotice>()!; // the start scene has it

        // The result of the service is passed on to the caller, and text and link reach the
        // service joined by a space.
        Assert.Equal(works, Share.NativeShare("Caption", "Join me!", "host.example/nt/REX"));

        Assert.Equal(("Join me! host.example/nt/REX", true), (clipboard.Text, notice.Line.IsActive));
        Assert.Contains(line, Assert.Single(MenuWorld.Read(notice.Line)));
        world.Advance(5);
        Assert.False(notice.Line.IsActive);
    }

    [Fact]
    public void Only_web_pages_and_plain_mail_addresses_are_opened()
    {
        string[] hostile =
        [
            "",
            "/bin/sh",
            "file:///etc/passwd",
            @"\\host\run.exe",
            "javascript:alert(1)",
            "--help",
            "mailto:a@b.example",
            "a@b.example?bcc=c",
            "Eve <a@b.example>",
            "a@b.example,c@d.example",
        ];
        // Each text is tried both as a page and as a mail address. Some would start a program or
        // open a file, others would add recipients or fields to the mail.
        foreach (string address in hostile)
        {
            WebLinks.Open(address);
            WebLinks.OpenMail(address, "", "");
        }
        Assert.Empty(opened);

        // Subject and body are escaped as UTF-8, so ö becomes %C3%B6. The line break and the & in
        // the body become %0A and %26 and can't begin a field of their own.
        WebLinks.OpenMail("help@game.example", "Björn & co", "a\n&bcc=b");
        Assert.Equal(["mailto:help@game.example?subject=Bj%C3%B6rn%20%26%20co&body=a%0A%26bcc%3Db"], opened);
    }

    /// <summary>
    /// The addition goes behind an existing query and before the fragment, with just one separator:
    /// "?form=7#what?" becomes "?form=7&amp;lang=en#what?". A question mark inside the fragment
    /// does not count as a query.
    /// </summary>
    [Theory]
    [InlineData("", "?", "")]
    [InlineData("?", "?", "")]
    [InlineData("?form=7", "?form=7&", "")]
    [InlineData("?form=7&", "?form=7&", "")]
    [InlineData("#top", "?", "#top")]
    [InlineData("?form=7#what?", "?form=7&", "#what?")]
    public void What_the_game_adds_to_an_address_joins_its_own_query(string rest, string before, string after)
    {
        string address = "https://page.example/a" + rest;
        Balancing.Instance.UrlHelpCenter = address;
        ServiceSettings.Current = new() { SurveyUrl = address, LoginPictureUrl = address };

        new UIAppInfoButtons().ActionHelpCenter();
        new GuiDeveloperMessage().ActionFeedback();

        Assert.Equal(
            [
                $"https://page.example/a{before}lang=en{after}",
                $"https://page.example/a{before}userlevel={Level.PlayerLevel}{after}",
            ],
            opened
        );
        // The id and "/picture" extend the path, so they have to go in before the query and not at
        // the end of the address.
        Assert.Equal(
            $"https://page.example/a/4711/picture{before}width=200&height=200{after}",
            SocialLoginController.Instance.GetPictureUrl("4711")
        );
    }

    /// <summary>
    /// Keeps the last text shared and reports the success or failure it was made with.
    /// </summary>
    private sealed class Clipboard(bool works) : IShareService
    {
        public bool IsAvailable => true;
        public string Text { get; private set; } = "";

        public bool Share(string title, string text, string targetApp)
        {
            Text = text;
            return works;
        }
    }
}
