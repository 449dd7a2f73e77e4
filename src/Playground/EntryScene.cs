/*
 * Times the entry into a match for each stage in Stages. Started keeps the object alive across the
 * scene loads and launches Run, which boots the offline game and then takes one stage per round:
 * wait for the main screen, set the stage, run MeasureEntry, cancel the match and go back to the
 * main screen. MeasureEntry polls TryToWalk once per frame until the army has moved, then logs the
 * result. After the last stage, or at once if the list is empty, the world is asked to quit.
 */
namespace Marchwyn.Playground;

using System.Diagnostics;
using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>
/// Enters an offline match at each stage in turn, logs how long it took from the Battle button to the army's first
/// step, and quits.
/// </summary>
public sealed class EntryScene : Component
{
    private const float MenuSeconds = 3;

    public List<int> Stages { get; set; } = [];

    /// <summary>Moves the player to a league stage, as the debug panel does.</summary>
    public static void SetStage(int stage)
    {
        // At most one direction is needed: from stage 2 to 5 only the first loop runs. The target
        // must be reachable in such steps, since the loops end only when the stage gets there.
        var league = LeagueDataController.Instance;
        while (league.CurrentPlayerStage < stage)
            league.IncreaseLeague();
        while (league.CurrentPlayerStage > stage)
            league.DecreaseLeague();
    }

    protected override void Started()
    {
        Scenes.MakePersistent(Object);
        StartRoutine(Run());
    }

    private IEnumerator<Wait> Run()
    {
        yield return StartRoutine(OfflineRoom.StartGame());
        foreach (int stage in Stages)
        {
            yield return Wait.Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);
            yield return Wait.Seconds(MenuSeconds);
            SetStage(stage);
            yield return StartRoutine(MeasureEntry());
            GameController.Instance.CancelGame(true, false);
            yield return Wait.Until(static () =>
                MainUIController.Instance.CurrentGameScreen == GameScreen.MatchResultLiveMission
            );
            yield return Wait.Seconds(1);
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        }
        World.Current.RequestQuit();
    }

    private static IEnumerator<Wait> MeasureEntry()
    {
        var clock = Stopwatch.StartNew();
        var longestFrame = TimeSpan.Zero;
        NetworkController.Instance.StartBattle("");
        Vector3? start = null;
        while (!TryToWalk(ref start))
        {
            var frameStart = clock.Elapsed;
            yield return Wait.NextFrame;
            // Only the time between a yield and the next resume counts here, so the StartBattle
            // call itself enters the total but not the longest frame. Ticks are compared because
            // Math.Max doesn't take a TimeSpan.
            longestFrame = TimeSpan.FromTicks(Math.Max(longestFrame.Ticks, (clock.Elapsed - frameStart).Ticks));
        }
        Log.Info(
            $"{Scenes.LevelName}: first step after {clock.Elapsed.TotalSeconds:0.0} s, "
                + $"longest frame {longestFrame.TotalMilliseconds:0} ms"
        );
    }

    /// <summary>Sends the player's army off as soon as it takes orders; true once it walks.</summary>
    private static bool TryToWalk(ref Vector3? start)
    {
        if (
            MainUIController.Instance.CurrentGameScreen != GameScreen.Battle
            || !TimeController.Instance.IsGameRunning
            || SwarmGroupController.Instance.OrNull() is not { } army
        )
            return false;
        // Set only by the first call that gets this far; later calls repeat the order but measure
        // from the same point, until the centre is more than 0.5 units away.
        start ??= army.GetGroupCenter();
        army.MoveToPoint(Vector3.Zero);
        return Vector3.Distance(start.Value, army.GetGroupCenter()) > 0.5f;
    }
}
