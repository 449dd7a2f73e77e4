/*
 * Tries out single widgets and dialogs in layouts built by hand. A test usually hangs components
 * below root with Child, sets their fields, calls Show to switch root on and let time pass, then
 * acts and compares the visible result. Root starts inactive, so fields can be wired before the
 * widgets are shown. Some tests skip Show and call the widget while root is still off.
 */
namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

/// <summary>The dialogs and widgets of src/Game/ui/spare, each in a small layout of its own.</summary>
public sealed class SpareWidgetTests : IDisposable
{
    private readonly MenuWorld world = new();
    /// <summary>
    /// Initializers run in textual order, so world has to stay above this field: the controller
    /// instance is read here, after the world has been built.
    /// </summary>
    private readonly SceneObject root = new(
        "Spare",
        UIFeedbackController.Instance.ScreenParentTransform,
        active: false
    );

    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_waiting_dots_light_up_one_after_another_each_second()
    {
        var dots = Enumerable.Range(0, 3).Select(_ => Child<Image>()).ToList();
        root.Add<UIWaitingPointProgress>();
        Show();

        string lit = "";
        for (int second = 0; second < 4; second++)
        {
            world.Advance(1);
            lit += dots.FindIndex(dot => dot.Color == Color.White);
        }

        // The first argument is the part looked for, so lit may be any four neighbours in 012012:
        // 0120, 1201 or 2012. The cycle may start at any dot but must not skip one. A second
        // without a white dot adds -1 and fails.
        Assert.Contains(lit, "012012");
    }

    [Fact]
    public void A_dragged_list_comes_to_rest_with_the_nearest_page_on_its_marker()
    {
        // The view shows 400 of 1200 units, with three pages 400 apart. The pointer travels ten
        // steps of 30 to the left; at a scale of one the pages come to -700, -300 and 100, so the
        // third is nearest to the marker at 0.
        root.Add<Image>().Rect.Size = new Vector2(400, 200);
        var view = root.Add<ScrollView>();
        (view.Content, view.IsHorizontal, view.IsVertical) = (Child<Image>().Rect, true, false);
        view.Content.Size = new Vector2(1200, 200);
        var pages = new[] { -400, 0, 400 }.Select(x => Child<Image>(view.Content.Object, new Vector2(x, 30))).ToList();
        var marker = root.Add<UICenterOnChild>().Center = Child<Image>().Rect;
        Show();

        var input = World.Current.Input;
        var pointer = Widgets.ToScreen(root.Position);
        input.PressPointer(pointer);
        for (int step = 0; step < 10; step++)
        {
            world.Advance();
            input.MovePointer(pointer -= new Vector2(30, 0));
        }
        // The loop ends with a move, so this frame lets the list follow it before the release.
        world.Advance();
        input.ReleasePointer(pointer);
        world.Advance(1);

        Assert.Equal(marker.Object.Position.X, pages[2].Object.Position.X, 0.05f);
        // The pages sit 30 off the marker in Y, but the list scrolls only sideways and must not
        // shift to make up for that.
        Assert.Equal(0, view.Content.At.Y);
    }

    /// <summary>
    /// Slot 3 equals today and reads "Today", slot 5 is named by its number and slot 7 is the grand
    /// prize. The rows with a product show its name in place of the amount.
    /// </summary>
    [Theory]
    [InlineData(3, "", "Today", "+50")]
    [InlineData(5, "", "Day 5", "+50")]
    [InlineData(7, "marchwyn.offer.starter", "Grand prize", "Starter Pack")]
    [InlineData(7, "marchwyn.pack.bjoern", "Grand prize", "Bjoern and his army")]
    [InlineData(7, "marchwyn.pack.freya", "Grand prize", "Freja and her army")]
    public void A_reward_day_tells_what_it_holds(int slot, string productId, string title, string content)
    {
        var day = root.Add<GuiDailyRewardDay>();
        (day.DaySlot, day.Title, day.TextContent) = (slot, Child<Text>(), Child<Text>());
        Show();

        day.SetContent(today: 3, new Reward(RewardType.Gold, 50, productId));

        Assert.Equal([title, content], MenuWorld.Read(root));
    }

    [Fact]
    public void The_welcome_gift_grants_the_first_hero_before_its_animation_and_then_closes()
    {
        var gift = root.Add<UIWelcomeGift>();
        (gift.ChestAnimator, gift.ButtonOpen) = (
            MenuWorld.Find<UIGold>().Object.GetRequired<Animator>(),
            Child<Button>()
        );
        // Gives the gift an open popup to close, which IsBusy reports at the end.
        Popups.OpenFeedbackScreen(FeedbackScreen.ChestResult);
        Show();

        gift.ButtonOpen.Press();
        // Checked before time moves on: the hero must be owned at once, not when the animation
        // ends, and the button is locked against a second press.
        var hero = Player.Instance.CurrentNation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim);
        Assert.Equal((Ownership.Owning, false), (hero.Ownership, gift.ButtonOpen.IsInteractable));
        world.Advance(8);
        Assert.True(Popups.IsBusy);
        world.Advance(0.5);

        Assert.False(Popups.IsBusy);
    }

    [Fact]
    public void The_invitation_banner_shows_only_while_an_invitation_waits()
    {
        var banner = root.Add<GuiInvitation>();
        banner.TextRoom = Child<Text>();
        // Show switches root on, but without an invitation the banner switches it off again. That
        // is why Show is called once more after the invitation is set.
        Show();
        Assert.False(root.IsActive);

        NetworkController.Instance.InvitedToRoom = new RoomListing("4AB12", 3, 8, true, []);
        Show();
        Assert.Equal(["4AB12 3/8"], MenuWorld.Read(root));

        banner.ActionClose();
        Assert.Equal((false, null), (root.IsActive, NetworkController.Instance.InvitedToRoom));
    }

    [Fact]
    public void A_score_frame_shows_its_tabs_over_a_backdrop_that_closes_it()
    {
        var backdrop = Child<Image>();
        backdrop.Object.Add<Button>();
        // The test sets no reference between the backdrop, the frame and the tabs, so they have to
        // find each other.
        var dark = backdrop.Object.Add<UIScoreDarkBackground>();
        var frame = Child<UITweenFrame>();
        (frame.RectTransform, frame.MoveX, frame.IsConnectedToHighScorePanel) = (frame.Object.Rect, true, true);
        var tabs = frame.Object.Add<UIScoresFriendsPanel>();
        (tabs.CanvasGroup, tabs.IsInteractable) = (frame.Object.Add<CanvasGroup>(), true);
        (tabs.ScoresTabBackgroundImage, tabs.FriendsTabBackgroundImage) = (
            Child<Image>(frame.Object),
            Child<Image>(frame.Object)
        );
        (tabs.ScoresTabText, tabs.FriendsTabText) = (Child<Text>(), Child<Text>());
        (tabs.ScoresContentPanel, tabs.FriendsContentPanel) = (Child<Image>().Object, Child<Image>().Object);
        (bool Backdrop, float Alpha, bool Friends) Shown() =>
            (backdrop.IsEnabled, tabs.CanvasGroup.Alpha, tabs.FriendsContentPanel.IsActive);
        Show();
        Assert.Equal((false, 0, false), Shown());

        frame.ActionMoveInOut();
        tabs.ActionOnFriendsTabClicked();
        world.Advance(1);
        Assert.Equal((true, 1, true), Shown());

        dark.ActionOnTap();
        world.Advance(2);
        // Closing fades the panel and turns off the backdrop but keeps the friends tab selected.
        Assert.Equal((false, 0, true), Shown());
    }

    [Theory]
    [InlineData(TutorialSteps.QuestTutorial, "-1", 2)]
    [InlineData(TutorialSteps.Finished, "4711", 0.5f)]
    public void A_social_avatar_keeps_the_tutorials_hero_until_the_tutorial_ends(int step, string id, float scale)
    {
        // Has to be set before the avatar gets its id: in QuestTutorial the id 4711 is not taken
        // over and the scale is 2, while at Finished it is taken over and the scale is 0.5.
        TutorialController.Instance.CurrentTutorialStep = step;
        var avatar = root.Add<SocialAvatar>();
        avatar.Picture = Child<SpriteRenderer>();
        Show();

        avatar.SetSocialID("4711");
        world.Advance();

        Assert.Equal((id, scale), (avatar.SocialID, avatar.Picture.Object.LocalScale.X));
    }

    [Theory]
    [InlineData(typeof(UIExitGame), nameof(UIExitGame.ActionExitGame), true)]
    [InlineData(typeof(UIConnectionLost), nameof(UIConnectionLost.ActionLeaveBattle), false)]
    [InlineData(typeof(UIAllowNotifications), nameof(UIAllowNotifications.ActionOnOk), false)]
    [InlineData(typeof(UIChangeLogFeedback), nameof(UIChangeLogFeedback.ActionClose), false)]
    [InlineData(typeof(UICreateOwnRoom), nameof(UICreateOwnRoom.ActionCreateNewRoom), false)]
    [InlineData(typeof(UINoInternetConnection), nameof(UINoInternetConnection.ActionClose), false)]
    [InlineData(typeof(UIOverrideSaveFeedback), nameof(UIOverrideSaveFeedback.ActionCancelOverride), false)]
    [InlineData(typeof(UIShopRestoreFeedback), nameof(UIShopRestoreFeedback.ActionClose), false)]
    [InlineData(typeof(UISocialConnect), nameof(UISocialConnect.ActionSocialConnect), false)]
    [InlineData(typeof(UISocialInvite), nameof(UISocialInvite.ActionSocialInvite), false)]
    public void A_small_dialog_closes_with_its_answer(Type type, string answer, bool quits)
    {
        bool hasQuit = false;
        World.Current.QuitRequested += () => hasQuit = true;
        // A null-conditional assignment skips its right side when the cast gives null, so the
        // extra Text is created only for UIAllowNotifications, and GoWindow is set only on panels
        // derived from UIFeedbackPanelBase.
        var dialog = root.Add(type);
        (dialog as UIFeedbackPanelBase)?.GoWindow = root;
        (dialog as UIAllowNotifications)?.DescriptionText = Child<Text>();
        // Opens a popup first, so that the final IsBusy check proves the answer closed it.
        Popups.OpenFeedbackScreen(FeedbackScreen.ChangeLog);
        Show();

        root.Send(answer);

        Assert.Equal((false, quits), (Popups.IsBusy, hasQuit));
        Assert.Equal(dialog is UIChangeLogFeedback ? 2000 : 0, Preferences.GetInt("ChangeLogSeen"));
    }

    [Fact]
    public void A_league_label_keeps_its_text_and_notes_both_terms()
    {
        var label = Child<Text>();
        label.Term = "League.Division";
        // The widget takes the term away from the label: Term ends up null, the text stays, and
        // the key with the SinglePlayer prefix is kept in the widget.
        var fixer = label.Object.Add<LeagueLabelLocalize>();

        Show();

        Assert.Equal(
            ("Leagues", null, "SinglePlayerLeague.Division"),
            (label.Value, label.Term, fixer.SinglePlayerLeagueLocaKey)
        );
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Every_second_reward_row_has_a_background(int counter, bool hasBackground)
    {
        var row = Child<UILeagueRewardEntry>();
        (row.CounterText, row.RewardValueText) = (Child<Text>(), Child<Text>());
        (row.RewardBackgroundImage, row.RewardDoneCheckMarkImage) = (Child<Image>(), Child<Image>());
        row.RewardImage = Child<Image>();

        // Runs without Show, so Init has to work while root is inactive. An even counter gets the
        // background: 3 has none, 4 has one.
        row.Init(counter, new Reward(RewardType.Rubies, 5, ""), isDone: false);

        Assert.Equal((hasBackground, "+5"), (row.RewardBackgroundImage.IsEnabled, row.RewardValueText.Value));
        Assert.EndsWith("currencyIcon_Rubies", row.RewardImage.Sprite?.Name);
    }

    [Fact]
    public void A_running_upgrade_replaces_the_marker_for_a_new_one()
    {
        var indicator = Child<GuiHeroUpgradeIndicator>();
        var (isNew, isOngoing) = (Child<Image>().Object, Child<Image>().Object);
        (indicator.UpgradeNewImage, indicator.UpgradeOngoingImage) = (isNew, isOngoing);
        Show();
        indicator.EnableNewUpgradeIndicator();

        indicator.OnHeroSkillUpgradeStarted(1, 1);
        Assert.Equal((false, true), (isNew.IsActive, isOngoing.IsActive));
        indicator.OnHeroSkillUpgradeFinished(1, 1);
        Assert.False(isOngoing.IsActive);
    }

    [Theory]
    [InlineData(true, true, FeedbackScreen.None)]
    [InlineData(false, false, FeedbackScreen.None)]
    [InlineData(false, true, FeedbackScreen.AllowNotifications)]
    public void The_sign_up_asks_for_notifications_only_while_they_are_off(
        bool areOn,
        bool areAvailable,
        FeedbackScreen expected
    )
    {
        // Creating the fake is enough to put it to use, so the object is discarded. Its
        // IsAvailable is the only input that separates the last two cases.
        _ = new Game.Services.FakeLocalNotifications { IsAvailable = areAvailable };
        OptionController.Instance.IsNotificationActivate = areOn;

        Child<UILeagueApplicationVerification>().ActionOnOk();
        world.Advance(1);

        Assert.Equal(expected, UIFeedbackController.Instance.CurrentFeedbackScreen);
    }

    /// <summary>
    /// 1920 / 2160 is 0.889, which IsRoundScale turns into 0.89; without rounding the exact
    /// comparison would fail.
    /// </summary>
    [Theory]
    [InlineData(1920, 1, CanvasFit.Width)]
    [InlineData(2160, 0.89f, CanvasFit.Height)]
    public void A_layout_shrinks_to_fit_a_wide_screen(int width, float scale, CanvasFit fit)
    {
        root.Add<UIScreenResolutionScaler>().IsRoundScale = true;
        var canvas = Child<Canvas>();
        canvas.Object.Add<UISetCanvasScalerMatch>();
        Show();

        // Comes after Show, so the layout must react to a later change of size and not just to its
        // first start.
        World.Current.Input.Resize(new Vector2(width, 1080));

        Assert.Equal((scale, fit), (root.LocalScale.X, canvas.Fit));
    }

    [Fact]
    public void Widgets_find_their_sprites_by_name()
    {
        var (image, prop) = (Child<Image>(), Child<SpriteRenderer>());
        image.Object.Add<AtlasSpriteImage>().SpriteName = "star";
        prop.Object.Add<AtlasSpriteRenderer>().SpriteName = "bush-1";
        Show();

        // The atlas is chosen after both widgets are shown, so the prop has to pick up its sprite
        // when the atlas changes.
        AtlasManager.Instance.SwitchLevelAtlas(0);

        Assert.Equal(("icons/star", "forest/bush-1"), (image.Sprite?.Name, prop.Sprite?.Name));
    }

    [Theory]
    [InlineData(GameScreen.Shop, true)]
    [InlineData(GameScreen.League, false)]
    public void The_currency_bar_shows_where_currency_is_spent(GameScreen screen, bool isShown)
    {
        var bar = Child<UiCurrencyBar>();
        Show();

        MainUIController.Instance.OpenScreen(screen);
        world.Advance();

        Assert.Equal(isShown, bar.Object.IsSelfActive);
    }

    /// <summary>
    /// Without a parent the object goes below root. It is named after the component's type, and its
    /// position is set before the component is added.
    /// </summary>
    private T Child<T>(SceneObject? parent = null, Vector2 at = default)
        where T : Component, new()
    {
        var child = new SceneObject(typeof(T).Name, parent ?? root);
        child.Rect.At = at;
        return child.Add<T>();
    }

    /// <summary>
    /// Can be called again to bring back a root that a widget has switched off. The time after
    /// activation lets the components run before the test looks at them.
    /// </summary>
    private void Show(double seconds = 0.1)
    {
        root.SetActive(true);
        world.Advance(seconds);
    }
}
