namespace Marchwyn.Tests.Game.Tutorial;

using Marchwyn.Profile;
using Marchwyn.Tutorial;
using Xunit;

public sealed class FirstFightsTests
{
    [Fact]
    public void The_arena_leads_from_the_intro_to_the_menus()
    {
        using var player = new NewPlayer();

        player.PlayUntil(static () => NewPlayer.Step == TutorialSteps.ChestTutorial);

        Assert.Equal([1, 2, 3, 4, 5, 510, 511, 512, 6, 61, 71, 72, 710, 73, 74], player.Dialogs);
        Assert.Equal(NewPlayer.Name, Player.Instance.PlayerName, ignoreCase: true);
        Assert.Empty(player.Complaints);
    }
}
