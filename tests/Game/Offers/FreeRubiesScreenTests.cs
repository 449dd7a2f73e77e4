/*
 * The tests tap through the real menus and check where a player who lacks rubies is led. Without
 * services that is the quest screen; once TaskServices has registered itself, it is the task list
 * in the shop. FollowThePopup holds the shared path: it opens the popup, lets it appear, taps a
 * button and waits for the screen change. The Menu.Advance calls between taps are needed because
 * the screens change over game time.
 */
namespace Marchwyn.Tests.Game.Offers;

using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;

public sealed class FreeRubiesScreenTests : RewardScreenFixture
{
    [Fact]
    public void Without_services_there_is_no_list_and_missing_rubies_lead_to_the_quests()
    {
        Open(GameScreen.Shop);
        Assert.False(Shown<FreeRubiesList>().Single().Board.IsActive);

        FollowThePopup("Quests");

        Assert.Equal((GameScreen.Quest, FeedbackScreen.None), (MenuWorld.Screen, Popup));
    }

    [Fact]
    public void The_ruby_counter_opens_the_shop_only_while_a_task_there_pays()
    {
        Tap(Shown<UIRubies>()[0], "More");
        Menu.Advance(1);
        Assert.Contains("More rubies", MenuWorld.Read(Shown<UINotEnoughCurrency>().Single().Object));
        Tap(Shown<UINotEnoughCurrency>().Single(), "Quests");
        Menu.Advance(2);
        Assert.Equal(GameScreen.Quest, MenuWorld.Screen);

        // Constructing it is enough, as the constructor sets the page, the share host and the
        // share service. The same tap that led to the quests must now open the shop.
        _ = new TaskServices();
        Tap(Shown<UIRubies>()[0], "More");
        Menu.Advance(2);
        Assert.Equal((GameScreen.Shop, FeedbackScreen.None), (MenuWorld.Screen, Popup));
    }

    [Fact]
    public void Missing_rubies_lead_to_the_tasks_whose_services_are_there()
    {
        // Both must be installed before the popup leads to the list: the first enables the page
        // and share rows, the second the offer wall row.
        _ = new TaskServices();
        OfferWallStandIn.Install();
        int rubies = CurrencyRuby.Rubies;

        FollowThePopup("FreeRubies");
        var rows = Shown<GuiPreOfferwallEntry>();
        Assert.Equal(
            [
                (PreOfferwallType.SocialLike, "5"),
                (PreOfferwallType.NativeShare, "5"),
                (PreOfferwallType.OfferwallMain, ">500"),
            ],
            rows.Select(static row => (row.Type, row.TextRubieReward?.Value ?? ""))
        );

        // The second tap must not pay again, which the check for exactly 5 more rubies proves.
        Tap(rows[0], "Go", times: 2);
        Menu.Advance(15);
        // The wait takes 30 seconds, so 15 fill half of the bar, with some room for the frame
        // steps. The 16 that follow carry it past the end.
        Assert.InRange(rows[0].ImageProgressFillbar?.Fill ?? 0, 0.49f, 0.52f);
        Menu.Advance(16);

        Assert.Equal(["Visit our page", "5", "Done"], MenuWorld.Read(rows[0].Object));
        Assert.Equal(rubies + 5, CurrencyRuby.Rubies);
    }

    private void FollowThePopup(string button)
    {
        // The reward tells the popup what is missing, here 5 rubies.
        var missing = new Reward(RewardType.Rubies, 5, "");
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, missing);
        Menu.Advance(1);
        Tap(Shown<UINotEnoughCurrency>().Single(), button);
        Menu.Advance(2);
    }
}
