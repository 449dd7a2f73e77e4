/*
 * Runs one match in a headless game and returns its measurements. Play prepares stage, cards, hero
 * and random numbers before it starts the battle, waits until the army exists, and then lets
 * observer, contest and player act in turn until the player is out of the room or the time limit
 * ends the wait.
 */
namespace Marchwyn.Tests.Balance;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Balance.Players;

/// <summary>Plays one match from the battle button to its end.</summary>
internal static class MatchRun
{
    private const double MaxEntrySeconds = 60,
        MaxMatchSeconds = 900;

    private static bool HasStarted => TimeController.Instance.IsGameRunning && SwarmGroupController.Instance.Exists();

    public static MatchResult Play(MatchSetup setup)
    {
        using var game = new HeadlessGame(setup.Seed, setup.Level);
        EntryScene.SetStage(setup.Stage);
        Equip(setup);
        // Seeded after Equip, so that random numbers drawn during the preparation can't shift
        // those of the battle.
        RandomNumbers.Shared.Seed(setup.Seed);
        NetworkController.Instance.StartBattle("");
        game.Until(static () => HasStarted, MaxEntrySeconds);

        // Created only now because its clock starts here; the wait for the battle would otherwise
        // count as match time.
        var observer = new MatchObserver(setup);
        var contest = new SkillContest(setup);
        IPlayer player = setup.Player == PlayerKind.Good ? new GoodPlayer() : new ClumsyPlayer(setup.Seed);
        game.Until(
            () =>
            {
                // Checked before anything is sampled, since the match is over once the room is
                // left.
                if (!Multiplayer.Client.IsInRoom)
                    return true;
                observer.Sample();
                contest.Step();
                player.Play();
                return false;
            },
            MaxMatchSeconds
        );
        var result = observer.Finish();
        result.Contenders = contest.Results;
        return result;
    }

    private static void Equip(MatchSetup setup)
    {
        var cards = SkillCardController.Instance;
        cards.ResetSelectedSkills();
        foreach (int id in setup.Cards)
        {
            cards.AddSkillCardToInventory(id, 2, refillHealth: true);
            cards.AddSkillToSelection(cards.GetSkillDataById(id));
        }
        // Without a hero in the setup, the nation's current hero is left untouched.
        if (setup.Hero == Hero.HeroIds.None)
            return;
        var nation = Player.Instance.CurrentNation;
        var hero = nation.GetHeroByID(setup.Hero);
        hero.SetBought();
        hero.SetActiveHeroSkillDataId(cards.GetHeroSkillDataByHeroId(hero.Id, hero.GetHeighestUnlockedVersion()).ID);
        nation.SetCurrentHero(hero);
    }
}
