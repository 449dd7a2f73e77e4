/*
 * Tests the row of emoji buttons and the bubbles that follow, in the running match of a HudMatch.
 * Emojis of players appear as children of Layer, those of bots among the swarm indicators, so the
 * tests count and measure the children of these two objects. Time passes only through
 * match.Advance, and the waits are chosen to fall shortly before or after the moment when
 * something should vanish.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Rooms.Client;
using Marchwyn.UI;
using Xunit;
using static HudMatch;

public sealed class EmojiTests : IDisposable
{
    private readonly HudMatch match = new();

    /// <summary>
    /// Searches anew at each call and finds the layer even while it is hidden.
    /// </summary>
    private static UIShowEmojis Layer => Find("GameUICanvas").GetInChildren<UIShowEmojis>(includeInactive: true)!; // it is part of the HUD

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_press_shows_the_emoji_and_takes_the_row_away()
    {
        var row = GUIController.Instance.PanelEmojiReaction;
        // The second round shows that the row can be opened again after a press.
        for (int round = 0; round < 2; round++)
        {
            GUIController.Instance.ShowEmojiReaction();
            match.Advance(1);
            Find("Emoji2", row).GetRequired<Button>().Press();
            // the other buttons no longer react
            Find("Emoji1", row).GetRequired<Button>().Press();
            match.Advance(1.2);
            // Single fails on two children, so it also proves that the press on Emoji1 added
            // nothing.
            var emoji = Assert.Single(Layer.Object.Children).GetRequired<EmojiReactionSwarmIndicator>();
            Assert.Equal(
                (emoji.Emojis[2], new Vector3(0, -80, 0)),
                (emoji.Background.Sprite, emoji.Object.LocalPosition)
            );
            Assert.Equal(
                (1f, false, false),
                (emoji.BubbleGroup.LocalScale.X, emoji.DirectionIndicatorCenter.IsActive, row.IsActive)
            );
            match.Advance(2);
            Assert.Empty(Layer.Object.Children);
        }
    }

    [Fact]
    public void A_row_that_nobody_presses_leaves_the_field_but_stays_on_the_killed_by_screen()
    {
        GUIController.Instance.ShowEmojiReaction();
        // The row is still there after 1.9 seconds and gone after 2.6, so its time must end in
        // between.
        match.Advance(1.9);
        Assert.Equal(4, CountButtons(GUIController.Instance.PanelEmojiReaction));
        match.Advance(0.7);
        Assert.False(GUIController.Instance.PanelEmojiReaction.IsActive);

        GUIController.Instance.ShowKilledByAndRespawnDelayed("", null, match.Spawn(80, 90, 0));
        // Four seconds are well beyond the time after which the row on the field has gone.
        match.Advance(4);
        Assert.Equal(4, CountButtons(GUIController.Instance.PanelKilledBy));

        static int CountButtons(SceneObject panel) => panel.GetAllInChildren<UIEmojiReactionButton>().Count();
    }

    [Fact]
    public void Eight_emojis_fit_and_their_cells_are_freed_by_time_and_by_hiding_the_layer()
    {
        var layer = Layer;
        // Each entry empties the layer in its own way for the next round: by letting the emojis
        // run out, then by hiding the layer. The last does nothing, as no round follows.
        Action[] clearings =
        [
            () => match.Advance(3.2),
            () =>
            {
                layer.Object.SetActive(false);
                layer.Object.SetActive(true);
            },
            static () => { },
        ];
        foreach (var clear in clearings)
        {
            Assert.Empty(layer.Object.Children);
            // Nine emojis are asked for, one more than there are cells; the ninth must not add a
            // child.
            for (int i = 0; i < 9; i++)
                layer.ShowEmoji(new RoomPlayer(2 + i, $"id{i}", $"Ann_{i}"), 6, $"Ann_{i}", true);
            Assert.Equal(8, layer.Object.ChildCount);
            // Sorts the heights into bands of 20 units: 45 and 59 both fall into band 2, 61 into
            // band 3. Eight different bands mean that no two emojis share one.
            Assert.Equal(
                8,
                layer.Object.Children.DistinctBy(static emoji => MathF.Floor(emoji.LocalPosition.Y / 20)).Count()
            );
            // The name was passed as Ann_0, and what follows from the underscore on is not shown.
            Assert.Equal("Ann", Read("playerNameText", layer.Object));
            var first = layer.Object.Children.Take(5).Select(static emoji => emoji.LocalPosition).ToList();
            // The first five keep a distance of 150; later ones may be closer. Comparing by value
            // skips the emoji itself, and the bands above rule out two at the very same place.
            Assert.All(
                first,
                place => Assert.DoesNotContain(first, other => other != place && Vector3.Distance(other, place) < 150)
            );
            clear();
        }
    }

    [Fact]
    public void The_others_emojis_leave_the_name_of_the_killer_and_the_way_back_readable()
    {
        GUIController.Instance.ShowKilledByAndRespawnDelayed("", null, match.Spawn(80, 90, 0));
        match.Advance(4);
        // Sixty emojis in twenty rounds also catch a bad place that turns up now and then.
        for (int round = 0; round < 20; round++)
        {
            for (int i = 0; i < 3; i++)
                Layer.ShowEmoji(new RoomPlayer(2 + i, $"id{i}", $"Ann_{i}"), 6, $"Ann_{i}", true);
            Assert.All(Layer.Object.Children, static emoji => Assert.InRange(emoji.LocalPosition.X, -250, 700));
            Assert.All(Layer.Object.Children, static emoji => Assert.InRange(emoji.LocalPosition.Y, -92, 200));
            match.Advance(3.2);
        }
    }

    [Fact]
    public void A_bots_emoji_points_at_it_and_a_second_one_gets_its_full_time()
    {
        var bot = match.Spawn(20, 110, 0);
        var indicators = SwarmIndicatorController.Instance.Object;
        foreach (int id in (int[])[1, 3])
        {
            bot.SendEmojiReaction(id, false);
            match.Advance(2.5);
            var emoji = indicators.GetInChildren<EmojiReactionSwarmIndicator>()!; // the test fails without it
            // The second emoji is sent 3.3 seconds after the first and must be at full size 2.5
            // seconds later, so the time used up by the first must not count against it.
            Assert.Equal((emoji.Emojis[id], 1f), (emoji.Background.Sprite, emoji.BubbleGroup.LocalScale.X));
            // The bot stands at X = 110, to the right of the local army, so the arrow's X must be
            // near 1.
            Assert.InRange(emoji.DirectionIndicatorCenter.Up.X, 0.99, 1.01);
            Assert.Empty(Layer.Object.Children);
            match.Advance(0.8);
        }
        match.Advance(1);
        // Inactive objects are searched too, so the emoji must be gone and not merely hidden.
        Assert.Null(indicators.GetInChildren<EmojiReactionSwarmIndicator>(includeInactive: true));
    }
}
