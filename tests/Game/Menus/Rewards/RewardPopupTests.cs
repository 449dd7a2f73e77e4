namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tests.Game.Rewards;
using Marchwyn.UI;
using Xunit;

public sealed class RewardPopupTests : RewardScreenFixture
{
    [Theory]
    [InlineData(RewardType.Rubies, 7, UiTweenTarget.TweenTargetType.Rubies)]
    [InlineData(RewardType.Skill, 1022, UiTweenTarget.TweenTargetType.Skill)]
    public void A_gift_flies_to_its_counter_and_is_granted_once(
        RewardType type,
        int value,
        UiTweenTarget.TweenTargetType target
    )
    {
        var before = Belongings.Now;
        DailyRewardController.GiveUserReward(type, value, autoRedirectToScreen: false);
        Menu.Advance(1.5);

        Tap(Shown<UIVideoRewardResult>().Single(), "Collect");
        Menu.Advance(1.5);
        var (landed, counter) = (
            Shown<RewardIcon>().Single().Object.Position,
            UiTweenTargetController.GetTweenTargetPosition(target)
        );
        Assert.Equal((MathF.Round(counter.X), MathF.Round(counter.Y)), (MathF.Round(landed.X), MathF.Round(landed.Y)));
        Assert.Equal(before, Belongings.Now);
        Menu.Advance(0.25);
        var expected = type == RewardType.Skill ? before.Plus(cards: 1) : before.Plus(rubies: value);
        Assert.Equal(expected, Belongings.Now);

        Menu.Advance(3);
        Assert.Equal(expected, Belongings.Now);
        Assert.Empty(Shown<RewardIcon>());
    }

    [Fact]
    public void The_screen_stays_dark_until_the_last_gift_is_collected()
    {
        DailyRewardController.GiveUserReward(RewardType.Gold, 5, autoRedirectToScreen: false);
        DailyRewardController.GiveUserReward(RewardType.Rubies, 5, autoRedirectToScreen: false);
        Menu.Advance(1.5);

        Assert.InRange(CollectAndFindBrightest(), 0.5f, 0.7f);
        Assert.Equal(FeedbackScreen.RewardResult, Popup);
        Assert.Equal(0, CollectAndFindBrightest());

        float CollectAndFindBrightest()
        {
            Tap(Shown<UIVideoRewardResult>().Single(), "Collect");
            float darkness = 1;
            for (int frame = 0; frame < 25; frame++)
            {
                darkness = Math.Min(darkness, FindDarkness());
                Menu.Advance();
            }
            return darkness;
        }

        static float FindDarkness() =>
            Shown<Component>()
                .Where(static component => component is UIVideoRewardResult or UIPopupShade)
                .Max(static component =>
                    component.Object.GetRequired<Image>() is { IsEnabled: true } dark ? dark.Color.A : 0
                );
    }

    [Fact]
    public void Who_clicks_fast_collects_one_gift_right_after_the_other()
    {
        DailyRewardController.GiveUserReward(RewardType.Gold, 5, autoRedirectToScreen: false);
        DailyRewardController.GiveUserReward(RewardType.Rubies, 5, autoRedirectToScreen: false);
        Menu.Advance(1.5);

        Tap(Shown<UIVideoRewardResult>().Single(), "Collect");
        Menu.Advance(0.3);
        Tap(Shown<UIVideoRewardResult>().Single(), "Collect");

        Assert.Equal(FeedbackScreen.None, Popup);
    }

    [Theory]
    [InlineData(RewardType.XP, "5")]
    [InlineData(RewardType.Skill, "sword")]
    public void A_reward_without_a_card_closes_the_popup_and_is_handed_on(RewardType type, string productId)
    {
        var item = new ChestItem { ItemType = type, ProductID = productId };
        var handedOn = new List<ChestItem>();
        UIVideoRewardResult.OnRewardResult += (_, reward) => handedOn.Add(reward);

        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.RewardResult, item);
        Menu.Advance(3);

        Assert.Equal(FeedbackScreen.None, Popup);
        Assert.Equal([item], handedOn);
    }

    [Fact]
    public void A_video_reward_is_reported_and_starts_the_wait_for_the_next()
    {
        var sink = new RecordingSink();

        UIFeedbackController.Instance.OpenFeedbackScreen(
            FeedbackScreen.RewardResult,
            new ChestItem { ItemType = RewardType.VideoAd, RndValue = 1 }
        );
        Menu.Advance(1);

        Assert.Equal(["video:rewarded rewardedVideo TRADE Shop: VideoAd GRIND 1 for Gold GRIND 0"], sink.Transactions);
        Assert.False(DailyRewardController.IsDailyRewardAvailable());
        Assert.InRange(DailyRewardController.TimeTillNextDailyReward().TotalMinutes, 359, 360);
    }

    [Theory]
    [InlineData(RewardType.Gold, true)]
    [InlineData(RewardType.Globes, false)]
    public void A_sprite_flies_only_to_a_tagged_counter(RewardType type, bool arrives)
    {
        var sprite = Templates.Create("FlyingSprite", parent: MainUIController.Instance.FullScreenParentTransform);
        var arrivals = new List<RewardType>();
        UIPathTween.OnPathTweenCompleted += arrivals.Add;

        sprite.GetRequired<UIPathTween>().Init(type, 0.5f, null);
        Menu.Advance(1);

        Assert.Equal(arrives ? [type] : [], arrivals);
        Assert.Equal(!arrives, sprite.Exists());
    }
}
