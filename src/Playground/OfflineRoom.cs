namespace Marchwyn.Playground;

using Marchwyn.Core;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>The trial scenes' ways into an offline room, with or without the menus.</summary>
internal static class OfflineRoom
{
    public static IEnumerator<Wait> Enter(string arena)
    {
        LoadControllers();
        World.Current.Scenes.LoadNow(SceneNames.Pools);
        World.Current.Scenes.LoadNow(arena);
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom(arena, new RoomOptions());
        yield return Wait.Until(static () => Multiplayer.Client.IsInRoom);
    }

    /// <summary>Starts the whole game for offline matches, and waits for its main screen.</summary>
    public static IEnumerator<Wait> StartGame()
    {
        TutorialController.SkipForNewProfile();
        World.Current.Scenes.LoadNow(SceneNames.Start);
        NetworkController.Instance.DebugOfflineMode = true;
        // or the question for the player's name would cover the match
        ServerCommunicationController.Instance.IsEnabled = false;
        yield return Wait.Until(static () =>
            MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen && GameServer.IsReachable
        );
    }

    /// <summary>Loads the start scene without starting the game.</summary>
    public static void LoadControllers()
    {
        TutorialController.SkipForNewProfile();
        World.Current.Scenes.LoadNow(SceneNames.Start);
        AppStartController.Instance.Destroy(); // it would open the menus
        LogoAnimationCanvas.Instance.Object.SetActive(false);
        MainUIController.Instance.Object.SetActive(false);
    }
}
