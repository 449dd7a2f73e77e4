/*
 * Checks the card content in two ways. The first test loads the real content and looks for a text,
 * icon and clip for what the cards name, and for matching hero levels and affordable prices. The
 * second spoils a copy of Cards.xml in a temporary folder and expects an error that points at the
 * right line.
 */
namespace Marchwyn.Tests.Game.Cards;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class CardContentTests
{
    [Fact]
    public void Every_card_and_hero_is_complete_and_the_start_wallets_pay_the_first_upgrade()
    {
        using var world = new GameWorld();
        var cards = SkillCardController.Instance;

        // Texts.Get hands back the term itself when it has no text, so a result equal to its term
        // means a missing text.
        foreach (var record in cards.CardSet.Cards.Concat(cards.CardSet.HeroSkills))
            Assert.All(
                [record.TitleTerm, record.DescriptionTerm],
                static term => Assert.NotEqual(term, Texts.Get(term))
            );
        foreach (var card in cards.GetAllSkillDatas())
        {
            Assert.All(
                [$"CardStat.Power.{card.SkillType}", $"Video.Skill.{card.SkillType}.{card.Stars}.Description"],
                static term => Assert.NotEqual(term, Texts.Get(term))
            );
            Assert.True(
                CardLook.FindIcon(card.SkillType, card.Stars) is not null,
                $"content/sprites/icons/{card.SkillType}.svg is missing"
            );
            Assert.True(
                Templates.Find($"{card.SkillType}Clip") is not null,
                $"content/templates/clips/{card.SkillType}Clip.xml is missing"
            );
        }
        foreach (var hero in Player.Instance.CurrentNation.GetAllHeroes())
            Assert.Equal(
                [hero.UnlockLevelOneStar, hero.UnlockLevelTwoStar, hero.UnlockLevelThreeStar],
                Enumerable.Range(1, 3).Select(stars => cards.GetHeroSkillDataByHeroId(hero.Id, stars).UnlockLevel)
            );
        Assert.InRange(cards.GetSkillDataById(1050).UpgradePrice, 1, Balancing.Instance.GoldAtStart);
        Assert.InRange(cards.GetSkillDataById(1050).UpgradeSkipPrice, 1, 5);
    }

    /// <summary>
    /// The reported line is that of the card at fault, which needn't be the changed one: when 1011
    /// is renamed, it is 1010 that loses its upgrade.
    /// </summary>
    [Theory]
    [InlineData("id=\"1011\"", "id=\"1019\"", "id=\"1010\"", "card 1010 has no upgrade")]
    [InlineData("id=\"2002\"", "id=\"1010\"", "id=\"2002\"", "no other card")]
    [InlineData("id=\"1060\" skillType=\"Speed\"", "id=\"1060\" skillType=\"Sword\"", "id=\"1060\"", "expected 1050")]
    [InlineData("starterCards=\"1040", "starterCards=\"7", "starterCards", "starterCards has 7")]
    public void A_mistake_in_the_cards_is_reported_with_its_line(string right, string wrong, string where, string error)
    {
        string text = File.ReadAllText(Path.Combine(ContentLocator.Find(), "cards", "Cards.xml"));
        // The line is looked up in the unspoiled text, which works because the replacement adds no
        // line break. If nothing matches, the number is 0 and the message check fails.
        int line = Array.FindIndex(text.Split('\n'), candidate => candidate.Contains(where)) + 1;
        var folder = Directory.CreateTempSubdirectory("content");
        try
        {
            File.WriteAllText(
                Path.Combine(folder.CreateSubdirectory("cards").FullName, "Cards.xml"),
                text.Replace(right, wrong)
            );
            using var world = new World(
                new WorldSettings { ContentFolder = folder.FullName, GameAssemblies = [typeof(Balancing).Assembly] }
            );

            // The cards are read and checked when the record is asked for, so creating the world
            // above must still succeed with the spoiled file.
            var exception = Assert.Throws<ContentException>(() => world.Content.FindRecord<SkillCardSet>("Cards"));

            Assert.Contains($"cards/Cards.xml:{line}:", exception.Message);
            Assert.Contains(error, exception.Message);
        }
        finally
        {
            // Runs after a failed assertion too. The world is disposed of by then, as its scope is
            // the try block.
            folder.Delete(recursive: true);
        }
    }
}
