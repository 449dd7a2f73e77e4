namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>
/// Starts the game, enters a real offline match and keeps all its armies fighting around the player: the busiest
/// screen that a match can have.
/// </summary>
public sealed class BattleScene : Component
{
    private const float SecondsBetweenOrders = 0.5f;
    private const float GatheringSeconds = 5;

    /// <summary>The scene runs, and its armies have not met yet.</summary>
    public static bool IsPreparing { get; private set; }

    /// <summary>The size to which each army is refilled, the player's first.</summary>
    public List<int> Soldiers { get; set; } = [];

    protected override void Started()
    {
        IsPreparing = true;
        Scenes.MakePersistent(Object);
        StartRoutine(Run());
    }

    private IEnumerator<Wait> Run()
    {
        World.Current.Scenes.LoadNow(SceneNames.Start);
        NetworkController.Instance.DebugOfflineMode = true;
        yield return Wait.Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);
        NetworkController.Instance.StartBattle("");
        yield return Wait.Until(static () => TimeController.Instance.IsGameRunning);

        double start = Time.Now;
        while (SwarmGroupController.Instance.Exists())
        {
            IsPreparing = Time.Now - start < GatheringSeconds;
            Command(SwarmGroupController.Instance, 0);
            int index = 1;
            foreach (var army in SwarmsController.Instance.GetAllSwarmGroups().ToArray())
            {
                if (army.Exists() && !army.IsMine())
                    Command(army, index++);
            }
            yield return Wait.Seconds(SecondsBetweenOrders);
        }
    }

    private void Command(SwarmGroupController army, int index)
    {
        if (!army.IsAlive())
            return;
        int missing = Soldiers[index % Soldiers.Count] - army.GetGroupBoidCount();
        if (missing > 0)
            army.GetSwarms()[0].BoidCount += missing;
        army.SetAI(false);
        army.MoveToPoint(Vector3.Zero);
    }
}
