/*
 * Gives the mission tests short access to the controller and armies of the game they run in, and
 * the few actions they share. As it goes through the singletons, the result depends on the game in
 * which a call is made.
 */
namespace Marchwyn.Tests.Game.Missions;

using Marchwyn.AI;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>What the tests of live missions do and read within one game.</summary>
internal static class MissionActions
{
    public static LiveMissionController Controller => LiveMissionController.Instance;

    public static SwarmGroupController Own => SwarmGroupController.Instance;

    public static SwarmGroupController[] Armies => [.. SwarmsController.Instance.GetAllSwarmGroups()];

    /// <summary>
    /// Taken anew at each call, so an index into it holds only while no army joins or leaves.
    /// </summary>
    public static SwarmGroupController[] Bots => [.. Armies.Where(static army => !army.IsPlayerGroup())];

    public static int OwnId() => Multiplayer.Client.LocalPlayer.Actor;

    /// <summary>
    /// An army without an entry in the score counts as 0.
    /// </summary>
    public static int ScoreOf(int armyId) => Controller.GetCurrentLiveMissionScore().GetValueOrDefault(armyId);

    public static int CampId(int index) =>
        BattlefieldInfo.Instance.GetAllCamps()[index].Object.GetRequired<NetworkView>().ViewId;

    /// <summary>Only what the test does may score.</summary>
    public static void StopBots()
    {
        foreach (var bot in Bots)
            bot.SetAI(false);
        SwarmsController.Instance.FrezzeSwarms(true);
    }

    /// <summary>Only on the master.</summary>
    public static void Kill(SwarmGroupController victim, int killerId, HitByType hitByType = HitByType.None)
    {
        // The killer must be named before the swarms go, since the calls below don't pass his id.
        // The loop runs over a copy, so it doesn't depend on the army's list staying the same.
        SwarmsController.Instance.LastWinningSwarmGroup = killerId;
        foreach (var swarm in victim.GetSwarms().ToArray())
            victim.DeactivateSwarm(swarm, false, hitByType, false);
    }

    /// <summary>
    /// Only the mine marathon asks for a bomb. For other types an arrow is used, whether or not the
    /// weapon matters to them.
    /// </summary>
    public static HitByType WeaponOf(LiveMissionType type) =>
        type == LiveMissionType.MineMarathon ? HitByType.Bomb : HitByType.RangeAttack;
}
