/*
 * Plays the tutorial through with a simulated newcomer and checks which dialogs opened, what he
 * owns and what the game logged. Story holds the expected order of dialogs and begins with
 * UpToFirstMatch, the stretch that needs no server. The tests vary the conditions: without
 * interruption, with a restart at each dialog, without a server at first, and from the mission
 * step on. A match may be won or lost, so WhateverTheResult maps both outcomes to one dialog
 * before a comparison with Story.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.Tutorial.NewPlayer;
using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>The whole tutorial, from the first start to its last step.</summary>
public sealed class PlayThroughTests
{
    /// <summary>
    /// Compared with the unfiltered Dialogs, so a dialog that opens twice or out of order fails the
    /// test without a server.
    /// </summary>
    private static readonly int[] UpToFirstMatch =
    [
        .. (int[])[1, 2, 3, 4, 5, 510, 511, 512, 6, 61, 71, 72, 710, 73, 74],
        .. (int[])[3000, 3001, 3002, 3003, 3004, 302, 303, 31],
    ];

    private static readonly int[] Story =
    [
        .. UpToFirstMatch,
        .. (int[])[351, 3511, 352, 353, 355, MissionWon, 358, 3591, 3592],
        .. (int[])[50, 51, 52, 53, 54],
    ];

    [Fact]
    public async Task A_new_player_sees_every_dialog_once_and_reaches_the_last_step()
    {
        // Declared before the player, so it is disposed after him and still answers while his game
        // shuts down.
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port);

        // Stops as soon as the dialog is open and before it is read, so the belongings are those
        // of that moment.
        player.PlayUntilDialog(FirstBattle);
        MenuLessonTests.AssertBelongings();
        // a quarter of an hour is for somebody who reads
        Assert.InRange(Time.Now, 60, 420);
        player.PlayUntil(static () => Step == TutorialSteps.Finished);

        // The sequences must match item by item, once ReadStory has dropped the dialogs from
        // HeroesUnlocked to SummonHero.
        Assert.Equal(Story, ReadStory(player));
        Assert.Equal(Name, Player.Instance.PlayerName, ignoreCase: true);
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public async Task Ended_at_each_dialog_and_started_again_he_gets_there_with_the_same_belongings()
    {
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port);

        foreach (int dialog in Story)
        {
            // Other dialogs that open after a restart are read on the way. If the expected one
            // never comes, PlayUntil fails when his patience runs out.
            player.PlayUntil(() => OpenDialog is { } open && WhateverTheResult(open) == dialog);
            if (dialog is FirstBattle or MatchBegins)
                MenuLessonTests.AssertBelongings();
            // Restarts with the dialog still unread and without a last save, on the same profile
            // folder and port.
            player.Restart();
        }
        player.PlayUntil(static () => Step == TutorialSteps.Finished);

        // The first set must be contained in the second, so further cards do no harm.
        Assert.Superset(new HashSet<int> { 1010, 1040, 1050, 1051 }, Cards.Select(static card => card.Id).ToHashSet());
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public async Task Without_a_server_he_plays_up_to_the_first_real_match_and_goes_on_when_there_is_one()
    {
        using var player = new NewPlayer();

        player.PlayUntil(static () => Popup == FeedbackScreen.ConnectionLost);
        // Advance clicks nothing, so the popup is not closed before its text is read.
        player.Advance(1);

        Assert.Equal(UpToFirstMatch, player.Dialogs);
        // he takes along what he has just upgraded
        Assert.Contains(1051, SkillCardController.Instance.GetCurrentSelectedSkillIds());
        Assert.Contains(
            MenuWorld.Read(UIFeedbackController.Instance.Object),
            static text => text.Contains("connection")
        );
        Assert.Contains(HudMatch.FindAll("PlayFinger"), static finger => finger.IsActive);
        MenuLessonTests.AssertBelongings();
        await using var server = await LiveServer.StartAsync();
        // The new port replaces the missing one, while the profile folder keeps what was saved
        // offline.
        player.Restart(server.Port);
        player.PlayUntilDialog(MatchBegins);
    }

    /// <summary>
    /// UsesSkills stays false, so he presses no skill key in the real match.
    /// </summary>
    [Fact]
    public async Task He_can_win_the_first_mission_without_using_a_card()
    {
        await using var server = await LiveServer.StartAsync();
        using var player = new NewPlayer(server.Port, TutorialSteps.MissionTutorial);

        // a match is a matter of luck too
        for (int attempt = 0; attempt < 4 && !player.Dialogs.Contains(MissionWon); attempt++)
        {
            // Dialogs outlives the restarts, so a win in any attempt ends the loop, and four
            // defeats fail the assertion below.
            player.PlayUntil(static () => OpenDialog is MissionWon or MissionLost);
            player.Restart();
        }

        Assert.Contains(MissionWon, player.Dialogs);
        Assert.Empty(player.Complaints);
    }

    private static int WhateverTheResult(int dialog) => dialog == MissionLost ? MissionWon : dialog;

    /// <summary>The heroes' lesson is left out: it comes with a level, which he may reach in his first match.</summary>
    private static IEnumerable<int> ReadStory(NewPlayer player) =>
        player.Dialogs.Where(static dialog => dialog is < HeroesUnlocked or > SummonHero).Select(WhateverTheResult);
}
