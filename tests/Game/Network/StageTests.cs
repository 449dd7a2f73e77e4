/*
 * One test walks a single offline game through the stages in turn, and the other lets two clients
 * of different stages meet in a match. Both set the stage through EntryScene before the battle
 * starts and then compare the level name and the one decoration in the scene. Each test case gets
 * its own live server and clients from InitializeAsync, which DisposeAsync releases. Hurry drives
 * the offline game and hands its condition to the clients' own waiting loop.
 */
namespace Marchwyn.Tests.Game;

using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>From a league stage to its island.</summary>
public sealed class StageTests : IAsyncLifetime
{
    private const string Forest = "Level_02_MagicForest",
        Volcano = "Level_01_VolcanoIsland",
        Thunder = "Level_03_ThunderIsland";

    private GameClients clients;

    public async ValueTask InitializeAsync() => clients = new GameClients(await LiveServer.StartAsync());

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Fact]
    public void Each_stage_lands_on_its_island_with_its_own_decoration()
    {
        // The index is the stage. There are eleven entries but the decorations end at 9, so stages
        // 9 and 10 both expect ArenaAssets_9.
        string[] islands = [Forest, Forest, Forest, Forest, Volcano, Volcano, Volcano, Thunder, Thunder, Thunder, Thunder];
        var ann = clients.Start();
        clients.ReachMenus();

        for (int stage = 0; stage < islands.Length; stage++)
        {
            // The stage is passed as an argument because a static lambda can't capture the loop
            // variable. It has to be set before StartBattle, which is given no stage.
            ann.Run(static stage =>
            {
                NetworkController.Instance.DebugOfflineMode = true;
                EntryScene.SetStage(stage);
                NetworkController.Instance.StartBattle("");
            }, stage);
            Hurry(ann, IsInBattle);

            Assert.Equal((islands[stage], $"ArenaAssets_{Math.Min(stage, 9)}"), ann.Get(GetSurroundings));

            ann.Run(static () => GameController.Instance.CancelGame(true, true));
            Hurry(ann, static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);
            // The old decoration must be gone before the next round, or Single in GetSurroundings
            // would find two.
            Assert.True(ann.Get(static () => Scenes.FindByTag("ArenaAsset") is null));
        }
    }

    [Theory]
    [InlineData(4, 6, false, Volcano)]
    [InlineData(8, 2, true, Thunder)]
    public void Players_of_different_stages_meet_on_one_island(int first, int second, bool areFriends, string island)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = areFriends ? ann.Get(static () => NetworkController.Instance.JoinRoomCode) : "";

        // Ann enters first and so settles the island. Ben's stage 2 alone would lead to the
        // forest, as the list above shows, yet in the second row he lands on Thunder with Ann's 8
        // and keeps his own decoration.
        ann.Run(static stage => EntryScene.SetStage(stage), first);
        clients.Play(ann, code);
        ben.Run(static stage => EntryScene.SetStage(stage), second);
        clients.Play(ben, code);

        Assert.Equal(2, ben.Get(CountPlayers));
        Assert.Equal((island, $"ArenaAssets_{first}"), ann.Get(GetSurroundings));
        Assert.Equal((island, $"ArenaAssets_{second}"), ben.Get(GetSurroundings));
    }

    private static (string?, string) GetSurroundings() =>
        (Scenes.LevelName, Scenes.FindAllByTag("ArenaAsset").Single().Name);

    /// <summary>Runs an offline game faster than real time until the condition holds within it.</summary>
    private void Hurry(IsolatedGame game, Func<bool> condition) =>
        clients.Until(() =>
        {
            // The step comes before the check, so the condition is tested on the state that the
            // step produced.
            game.Run(Advance, 0.2);
            return game.Get(condition);
        });
}
