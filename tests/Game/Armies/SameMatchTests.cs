namespace Marchwyn.Tests.Game.Armies;

using System.Text;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.SwarmLogic;
using Xunit;

public class SameMatchTests
{
    [Fact]
    public void Bots_play_the_same_match_with_the_same_seed() => Assert.Equal(Play(), Play());

    /// <summary>Where all armies are and how many soldiers they have, every ten seconds.</summary>
    private static string Play()
    {
        using var arena = new TestArena();
        TimeController.Instance.IsGameRunning = true;
        var spawnPoints = Scenes
            .FindAllByTag("SpawnPoint")
            .ConvertAll(static point => Helpers.Vector3ToVector2(point.Position));
        for (int i = 0; i < 8; i++)
        {
            var army = arena.SpawnBotArmy(10 + 10 * i, spawnPoints[i * 2]);
            army.UpdateBotDifficulty((AiStrength)(i % 5));
            army.SetAI(true);
        }
        var seen = new StringBuilder();
        for (int i = 0; i < 6; i++)
        {
            arena.Advance(10);
            foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
                seen.Append(
                    $"{army.GetGroupBoidCount()} {(army.IsAlive() ? army.GetSwarms()[0].Object.Position : default)}; "
                );
            seen.AppendLine();
        }
        return seen.ToString();
    }
}
