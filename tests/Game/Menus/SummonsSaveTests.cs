/*
 * Summons a hero skill and restarts the game without a frame in between, then checks that the
 * price, the skill, the running timer and the quest count have all been kept.
 */
namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class SummonsSaveTests
{
    [Fact]
    public void A_summons_outlasts_a_game_that_ends_in_the_same_frame()
    {
        using var game = new SavedGame();
        Preferences.Set("PlayerLevel", 6);
        MainUIController.Instance.OpenScreen(GameScreen.Hero);
        game.Advance(1);
        var skill = SkillCardController.Instance.GetHeroSkillDataByHeroId(Hero.HeroIds.Vikings_Nurgrim, 1);
        int globes = CurrencyGlobe.Globes;

        MenuWorld.Find<UIHeroSkillSummonDetails>().ActionSummonSkill();
        // No Advance comes before this, so a save left to the next frame would be lost. The closed
        // hour counts against the hero timer, hence the 60 minutes taken off below.
        game.Restart(closedFor: TimeSpan.FromHours(1));

        var nation = Player.Instance.CurrentNation;
        Assert.Equal(globes - skill.ManaCost, CurrencyGlobe.Globes);
        Assert.Equal(skill.ID, nation.GetCurrentHero().GetActiveHeroSkillDataId());
        Assert.Equal(Balancing.Instance.HeroTimerDurationInMinutes - 60, nation.HeroTimer.GetTimeLeft().TotalMinutes);
        Assert.Equal(1, QuestController.Instance.GetQuestById("Q23")!.CurrentValue);
    }
}
