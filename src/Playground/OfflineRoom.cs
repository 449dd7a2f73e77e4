namespace Marchwyn.Playground;

using Marchwyn.Core;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>Loads an arena in an offline room, skipping all menus.</summary>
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
