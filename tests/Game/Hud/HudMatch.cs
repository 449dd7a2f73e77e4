/*
 * Builds a match that is ready for HUD tests as soon as the constructor returns, and offers
 * helpers to spawn armies, find objects by name and let time pass. The scenes are loaded before
 * the room is entered, and the local army is spawned before the camera is told to follow it. The
 * static helpers search the current World, so a HudMatch must exist when they are called.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>A running match with the real HUD, in which the local army stands alone at the island's centre.</summary>
internal sealed class HudMatch : IDisposable
{
    private readonly GameWorld world = new();
    /// <summary>
    /// Counts up so that no two spawned armies share an id.
    /// </summary>
    private int nextArmyId = 900;

    public HudMatch()
    {
        World.Current.Scenes.LoadNow(SceneNames.Pools);
        World.Current.Scenes.LoadNow("Level_02_MagicForest");
        SwarmSpawnController.Instance.SpawnBots = false;
        world.EnterRoom();
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        GUIController.Instance.ShowGameUI(true, false);
        // Plays at up to 50 times real speed, though GameWorld caps a single step at 0.2 seconds.
        world.Until(static () => GuiGame.Instance.Exists(), 50);
        Own = ScriptedArmy.Spawn(Multiplayer.Client.LocalPlayer.Actor, true, 40, Vector2.Zero);
        TimeController.Instance.IsGameRunning = true;
        CameraController.Instance.FollowSwarm(Own, false);
        world.Advance(6);
    }

    public SwarmGroupController Own { get; }

    /// <summary>
    /// Takes the first match and throws if there is none; a name that occurs more than once needs a
    /// root.
    /// </summary>
    public static SceneObject Find(string name, SceneObject? root = null) => FindAll(name, root).First();

    public static IEnumerable<SceneObject> FindAll(string name, SceneObject? root = null) =>
        (root is null ? World.Current.Scenes.All.SelectMany(static scene => scene.Roots) : [root])
            .SelectMany(Descendants)
            .Where(found => found.Name == name);

    public static string Read(string name, SceneObject? root = null) => Find(name, root).GetRequired<Text>().Value;

    public SwarmGroupController Spawn(int soldiers, float x, float z) =>
        ScriptedArmy.Spawn(nextArmyId++, false, soldiers, new Vector2(x, z));

    public void Advance(double seconds = 0.2) => world.Advance(seconds);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Yields an object before its children, and one child's whole subtree before the next child.
    /// </summary>
    private static IEnumerable<SceneObject> Descendants(SceneObject root) =>
        root.Children.SelectMany(Descendants).Prepend(root);
}
