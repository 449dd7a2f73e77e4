/*
 * Two isolated games go to the menus, get different stages and enter one match, and the test then
 * compares the scenes they ended up in. xUnit builds a new instance for each data row, so
 * InitializeAsync opens fresh clients and DisposeAsync closes them around each row. State is read
 * through Get, which runs the static readers below inside the chosen game.
 */
namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

public sealed class SharedIslandTests : IAsyncLifetime
{
    private GameClients clients;

    public async ValueTask InitializeAsync() => clients = await GameClients.OpenAsync();

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Theory]
    [InlineData(4, 6, false, "Level_01_VolcanoIsland")]
    [InlineData(8, 2, true, "Level_03_ThunderIsland")]
    public void Players_of_different_stages_meet_on_one_island(int first, int second, bool areFriends, string island)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = areFriends ? ann.Get(static () => NetworkController.Instance.JoinRoomCode) : "";

        ann.Run(static stage => EntryScene.SetStage(stage), first);
        // Ann has to play first, because the match takes its island from her stage. In the second
        // row her 8 brings Thunder Island, and Ben follows there with his 2.
        clients.Play(ann, code);
        ben.Run(static stage => EntryScene.SetStage(stage), second);
        clients.Play(ben, code);

        Assert.Equal(2, ben.Get(CountPlayers));
        Assert.Equal((island, $"ArenaAssets_{first}"), ann.Get(GetSurroundings));
        Assert.Equal((island, $"ArenaAssets_{second}"), ben.Get(GetSurroundings));
        // friends read the host's island, strangers each their own
        Assert.Equal(areFriends, ann.Get(GetIslandName) == ben.Get(GetIslandName));
    }

    private static string GetIslandName() => Scenes.Find<MatchPreview>(includeInactive: true)!.IslandName.Value;

    /// <summary>
    /// Single throws unless exactly one decoration is in the scene, so a leftover or doubled one
    /// fails the test too.
    /// </summary>
    private static (string?, string) GetSurroundings() =>
        (Scenes.LevelName, Scenes.FindAllByTag("ArenaAsset").Single().Name);
}
