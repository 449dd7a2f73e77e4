/*
 * Checks that mistakes in the chest, quest and shop files are reported with their place. Each case
 * copies a real content file into a temporary folder with one piece of text changed, loads it in a
 * World as an extra record and compares the error. The World is disposed when the test method
 * ends, before Dispose deletes the folder.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Xunit;

public sealed class RewardContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Each row names a file, the text to replace, its replacement, and the line and message
    /// expected. Lowering a probability from 56 to 55, for example, brings the sum to 99 instead of
    /// 100.
    /// </summary>
    [Theory]
    [InlineData("chests/Wood", "probability=\"56\"", "probability=\"55\"", ":1: the probabilities add up to 99")]
    [InlineData("chests/Wood", "ForGoldSkill=\"0\"", "ForGoldSkill=\"96\"", ":1: the tier chances")]
    [InlineData("chests/Tutorial", "1010", "1017", ":6: productID is \"1017\"")]
    [InlineData("chests/Tutorial", " productID=\"1010\"", "", ":1: a card has no productID")]
    [InlineData("chests/Tutorial", "itemAmount=\"4\"", "itemAmount=\"3\"", ":1: itemAmount is 3, expected 4")]
    [InlineData("quests/Quests", "\"Chest\"", "\"GoldChest\"", ":5: nothing reports Collect GoldChest")]
    [InlineData("quests/Quests", "\"Q15\"", "\"Q1\"", ":6: id is \"Q1\"")]
    [InlineData("quests/Quests", "\"Q7\"", "\"Q77\"", ":2: there is no quest 'Q7'")]
    [InlineData("shop/Catalog", "\"Ruby\"", "\"Money\"", ":5: expected the type \"Exchange\"")]
    [InlineData("shop/Catalog", "\"Exchange\"", "\"Video\"", ":5: expected the type \"Exchange\"")]
    [InlineData("shop/Catalog", "chest.bronze", "chest.tin", ":8: \"marchwyn.chest.tin\" stands for no chest")]
    [InlineData("shop/Catalog", "500 Gold", "500 Gld", ":5: description is \"500 Gld, 5 Mana\"")]
    [InlineData("shop/Catalog", "250 Gold", "101 Skill", ":19: there is no card 101")]
    [InlineData("shop/Catalog", "1100 Gold", "1000 Gold", ":21: bonus is 10, expected 0")]
    public void A_mistake_is_reported_with_its_file_and_line(string file, string right, string wrong, string message)
    {
        string subfolder = file.Split('/')[0];
        string text = File.ReadAllText(Path.Combine(ContentLocator.Find(), file + ".xml"));
        Directory.CreateDirectory(Path.Combine(folder, subfolder));
        // Replace changes every occurrence. If the text is no longer in the file, the copy stays
        // correct, no error is thrown and the case fails, so the rows must follow changes to the
        // content.
        File.WriteAllText(Path.Combine(folder, subfolder, "Wrong.xml"), text.Replace(right, wrong));
        var game = typeof(Balancing).Assembly;
        using var world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                ExtraContentFolder = folder,
                GameAssemblies = [game],
            }
        );
        // The folder decides which record type the file is read as.
        var type = subfolder switch
        {
            "chests" => typeof(Marchwyn.Modes.Chest),
            "quests" => typeof(Marchwyn.Modes.QuestList),
            _ => typeof(Marchwyn.Services.ShopCatalog),
        };

        // The mistake has to surface when the record is looked up, not when the World is created.
        var error = Assert.Throws<ContentException>(() => world.Content.FindRecord(type, "Wrong"));

        Assert.Contains($"{subfolder}/Wrong.xml{message}", error.Message);
    }
}
