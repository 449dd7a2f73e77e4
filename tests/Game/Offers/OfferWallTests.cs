/*
 * The tests cover both sides of the offer wall: the network service, replaced by OfferWallStandIn,
 * and the web feed of offers, answered by a local HTTP server. The constructor loads a save and
 * installs the service, so each test begins with a running wall. Feed tests write their offers
 * with Offer and pass them to Fetch, which runs both download routines to the end. They then read
 * the result from the controller or from panels created from templates.
 */
namespace Marchwyn.Tests.Game.Offers;

using System.Security.Cryptography;
using System.Text;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class OfferWallTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly OfferWallStandIn service;

    public OfferWallTests()
    {
        // The save comes first, because Install tells the controller that a save game has been
        // loaded.
        SaveController.Instance.LoadSave();
        service = OfferWallStandIn.Install();
    }

    private static OfferWallController Wall => OfferWallController.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Fractions are dropped, so 12.9 pays 12 and 9999.5 pays 9999, while 10000 is beyond the limit
    /// and pays nothing. The currency name is matched with its case: "Gold" pays, "gold" doesn't.
    /// Negative amounts and NaN pay nothing either.
    /// </summary>
    [Theory]
    [InlineData(12.9, "rubies", 12)]
    [InlineData(9999.5, "Gold", 9999)]
    [InlineData(10000, "rubies", 0)]
    [InlineData(5, "gold", 0)]
    [InlineData(-5, "rubies", 0)]
    [InlineData(double.NaN, "rubies", 0)]
    public void Each_transaction_after_the_first_pays_once(double amount, string currency, int paid)
    {
        var (before, sink) = (CurrencyRuby.Rubies, new RecordingSink());

        // The first report must pay nothing, so its 7 is missing from the expected sum. The third
        // repeats the transaction of the second and must be ignored.
        service.Report(7, "rubies", "first");
        service.Report(amount, currency, "second");
        service.Report(amount, currency, "second");

        Assert.Equal(before + paid, CurrencyRuby.Rubies);
        string trade = "advertisement:offerwallService offerwallService TRADE Shop";
        Assert.Equal(paid > 0 ? [$"{trade}: Rubies PREMIUM {paid} for Gold GRIND 0"] : [], sink.Transactions);
    }

    [Fact]
    public void An_offer_wall_is_shown_once_and_a_new_one_follows_its_end()
    {
        // The tuple is evaluated from left to right: the first call shows the wall, and the second
        // is refused because one is already on show.
        Assert.Equal((true, false), (Wall.ShowOfferwall(), Wall.ShowOfferwall()));
        service.Close();

        Assert.True(Wall.IsOfferWallReady);
        string start = $"start {Multiplayer.Client.LocalPlayer.UserId}";
        // The second start comes from Close: the end of one wall makes the controller ask for the
        // next.
        Assert.Equal([start, "currency False", "show", start], service.Calls);
    }

    [Fact]
    public void The_feed_request_is_sorted_signed_and_without_the_install_id()
    {
        service.FeedHost = "https://feed.test";

        string url = Wall.BuildURLWithParameters(showOnlyApps: true);

        // Cuts the query into the parameters and the hash. The first part keeps its closing "&",
        // which gives one empty name at the end and so the trailing space in the expected text.
        string[] parts = url["https://feed.test/feed/v1/offers.json?".Length..].Split("hashkey=");
        Assert.Equal(
            "appid google_ad_id google_ad_id_limited_tracking_enabled locale offer_types os_version timestamp uid ",
            string.Join(' ', parts[0].Split('&').Select(static pair => pair.Split('=')[0]))
        );
        // The hash covers the parameters including that last "&", with the key appended directly,
        // in lower-case hex.
        Assert.Equal(Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(parts[0] + Wall.ApiKey))), parts[1]);
        Assert.DoesNotContain(Helpers.GetUniqueID(), url);
        Assert.Contains($"google_ad_id={Multiplayer.Client.LocalPlayer.UserId}&", url);
    }

    [Fact]
    public void The_best_free_app_is_shown_and_not_offered_again_once_opened()
    {
        var opened = new List<Uri>();
        WebLinks.Browser = opened.Add;
        string[] offers =
        [
            Offer(1, "Paid", 90, 101, 112, 108),
            Offer(2, @"Bj\\u00f6rn", 40, 101, 112),
            Offer(3, @"Stray \\q", 40, 112, 101),
            Offer(4, "Paid", 10),
            Offer(5, "", 99, 101, 112),
        ];

        Fetch($$"""{"offers":[{{string.Join(',', offers)}}]}""");
        // counts as online until the first probe, in the next frame
        GameServer.Ready = Task.CompletedTask;
        var panel = Templates.Create("AppOfTheDay").GetRequired<GuiAppOfTheDay>();
        panel.ActionGetApp();
        panel.ActionGetApp();

        Assert.Equal(["Paid", "Björn", @"Stray \q"], Wall.AllOffers.Select(static offer => offer.Title));
        Assert.Equal(["Björn", "Try it", "+40", "Go"], MenuWorld.Read(panel.Object));
        Assert.Equal("https://apps.test/2", opened[0].ToString());
        // The app was opened twice but is remembered once.
        Assert.Single(AppOfTheDayController.Instance.SaveValues());

        // Loading the save again shows that the opened app is remembered there. Offer 2 is now
        // left out, so offer 3 becomes the app of the day and two offers remain in the list.
        SaveController.Instance.LoadSaveRefresh();
        Fetch($$"""{"offers":[{{string.Join(',', offers)}}]}""");
        var row = Templates.Create("OfferwallItem").GetRequired<GuiOfferwallItem>();
        row.InitOffer(Wall.AllOffers[^1]);
        row.StartOfferAction();

        Assert.Equal(("3", 2), (Wall.Data?.OfferID, Wall.AllOffers.Count));
        Assert.Equal("https://apps.test/3", opened[^1].ToString());
    }

    [Theory]
    [InlineData("""{"offers":[]}""", null)]
    [InlineData("""{"offers":[7,null],"information":3}""", null)]
    [InlineData("""{"offers":[{"title":"Only","payout":"much","thumbnail":1,"offer_types":[1]}]}""", "Only")]
    [InlineData("<html>", null)]
    public void A_feed_without_a_valid_offer_lists_nothing(string answer, string? appOfTheDay)
    {
        Fetch(answer);

        // Broken entries must be skipped without an exception. In the third row the title is
        // enough for an app of the day, although the payout is text and the thumbnail a number,
        // but not for the list of offers.
        Assert.Equal((appOfTheDay, false), (Wall.Data?.Title, Wall.OfferWallOffersAvailable));
    }

    [Theory]
    [InlineData("https://apps.test/1", true)]
    [InlineData("file:///bin/sh", false)]
    public void The_panel_shows_only_an_app_that_can_be_opened(string link, bool isShown)
    {
        WebLinks.Browser = static _ => { };
        Fetch($$"""{"offers":[{{Offer(1, "App", 5).Replace("https://apps.test/1", link)}}]}""");

        Assert.Equal(isShown, Templates.Create("AppOfTheDay").GetRequired<GuiAppOfTheDay>().ButtonInOut.IsActive);
    }

    [Fact]
    public void A_downloaded_icon_is_shown_and_stays_when_the_next_is_no_picture()
    {
        // Just the beginning of a PNG. That is enough, as the sprite is compared by its encoded
        // bytes and not by its pixels.
        byte[] png = [0x89, .. "PNG\r\n\x1a\n\0\0\0\rIHDR"u8, 0, 0, 0, 64, 0, 0, 0, 48];
        using var host = new StubHttpServer(context => context.Request.RawUrl == "/icon" ? png : [1, 2, 3]);
        var row = Templates.Create("OfferwallItem").GetRequired<GuiOfferwallItem>();

        // The good picture must come first, since the other two addresses are expected to leave it
        // in place: one answers with bytes that are no picture, the other isn't a web address.
        foreach (
            string url in (string[])
                [$"http://127.0.0.1:{host.Port}/icon", $"http://127.0.0.1:{host.Port}/junk", "file:///etc/passwd"]
        )
        {
            var download = row.StartRoutine(row.DownloadOfferIcon(url));
            world.Until(() => download.IsDone);
            Assert.Equal(png, row.ImageOfferIcon.Sprite?.EncodedBytes);
        }
    }

    /// <summary>
    /// The payout gets ".9" appended, so 40 is sent as 40.9 and the panel's "+40" shows that the
    /// fraction is dropped.
    /// </summary>
    private static string Offer(int id, string title, int payout, params int[] types) =>
        $$"""
            {"offer_id":{{id}},"title":"{{title}}","teaser":"Try it","payout":{{payout}}.9,"link":"https://apps.test/{{id}}",
            "thumbnail":{"lowres":"none"},
            "offer_types":[{{string.Join(',', types.Select(static type => $$"""{"offer_type_id":{{type}} }"""))}}]}
            """;

    private void Fetch(string answer)
    {
        using var feed = new StubHttpServer(_ => Encoding.UTF8.GetBytes(answer));
        service.FeedHost = $"http://127.0.0.1:{feed.Port}";
        // Both routines are started before the wait, and both must end before the server is
        // disposed on return. Each asks once, hence the two equal paths below.
        var (all, best) = (Wall.StartRoutine(Wall.FetchAllOffers()), Wall.StartRoutine(Wall.FetchAppOfTheDayOffer()));
        world.Until(() => all.IsDone && best.IsDone);
        Assert.Equal(["/feed/v1/offers.json", "/feed/v1/offers.json"], feed.RequestedPaths);
    }
}
