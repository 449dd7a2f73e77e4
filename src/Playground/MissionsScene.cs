namespace Marchwyn.Playground;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;

/// <summary>
/// An offline match. The number keys start the live missions; Y lets the player win it, B a bot and T nobody;
/// K beats the player, and A hands his army to the AI.
/// </summary>
public sealed class MissionsScene : Component
{
    /// <summary>Only the first levels see markers.</summary>
    public int PlayerLevel { get; set; }

    /// <summary>The league stage, which chooses the island.</summary>
    public int Stage { get; set; }

    protected override void Started()
    {
        Scenes.MakePersistent(Object);
        StartRoutine(EnterMatch());
    }

    protected override void Frame()
    {
        if (SwarmGroupController.Instance.OrNull() is not { } own)
            return;
        var (input, missions) = (World.Current.Input, LiveMissionController.Instance);
        foreach (var type in Enum.GetValues<LiveMissionType>().Skip(1))
        {
            if (!input.WasKeyPressed($"{(int)type}"))
                continue;
            missions.CurrentLiveMissionIndex.SetValue(0);
            missions.TriggerLiveMission(type);
        }
        int bot = SwarmsController.Instance.GetAllSwarmGroups()[0].GetGroupID();
        if (input.WasKeyPressed("y"))
            missions.FinishLiveMission(own.GetGroupID());
        else if (input.WasKeyPressed("b"))
            missions.FinishLiveMission(bot);
        else if (input.WasKeyPressed("t"))
            missions.FinishLiveMission(-1);
        else if (input.WasKeyPressed("a"))
            own.SetAI(true);
        else if (input.WasKeyPressed("k") && own.IsAlive())
        {
            SwarmsController.Instance.LastWinningSwarmGroup = bot;
            own.DeactivateSwarm(own.GetSwarms()[0], false, SwarmController.HitByType.None, false);
        }
    }

    private IEnumerator<Wait> EnterMatch()
    {
        yield return StartRoutine(OfflineRoom.StartGame());
        Preferences.Set(nameof(Level.PlayerLevel), PlayerLevel);
        EntryScene.SetStage(Stage);
        Balancing.Instance.TutorialMaxPlayersPerRoomCount = Balancing.Instance.MaxPlayersPerRoomCount;
        NetworkController.Instance.StartBattle("");
    }
}
