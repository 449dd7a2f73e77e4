/*
 * Measures through a chain of lazy iterators: each yield hands control back until the next
 * RecordFrame call, so the timings span real frames. Run waits for an uncovered main screen, logs
 * the time since the process started, idles for two seconds, then passes on the steps of the
 * screens and after them those of the popups. Both go through Measure, which opens one thing,
 * watches its frames and logs the result. Nothing runs before the first RecordFrame.
 */
namespace Marchwyn.Desktop.Window;

using System.Diagnostics;
using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.UI;

/// <summary>Times the start up to the main screen, then opens each screen and popup for the first time.</summary>
internal sealed class MenuBenchmark
{
    /// <summary>How long frames are watched after a screen has appeared.</summary>
    private const double WatchSeconds = 0.7;

    /// <summary>
    /// The yielded values aren't read: RecordFrame only asks MoveNext whether a step is left.
    /// </summary>
    private readonly IEnumerator<bool> steps;

    public MenuBenchmark() => steps = Run().GetEnumerator();

    private static MainUIController Menus => MainUIController.Instance;
    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    /// <summary>Called after each presented frame; returns true when all is measured.</summary>
    public bool RecordFrame() => !steps.MoveNext();

    private static IEnumerable<bool> Run()
    {
        // The main screen can already be current while the logo still lies over it, so both are
        // checked.
        while (Menus.CurrentGameScreen != GameScreen.MainScreen || IsCovered())
            yield return true;
        using (var process = Process.GetCurrentProcess())
            Log.Info($"main screen after {(DateTime.Now - process.StartTime).TotalSeconds:0.00} s");
        // a player looks around before the first press
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < 2; )
            yield return true;
        Popups.CloseFeedbackScreen();
        foreach (bool frame in MeasureScreens().Concat(MeasurePopups()))
            yield return frame;
    }

    /// <summary>Whether the loading screen would still take a press.</summary>
    private static bool IsCovered()
    {
        var world = World.Current;
        // Moves the game's pointer to the middle, because UnderPointer tells what lies there;
        // nothing under it counts as uncovered.
        world.Input.MovePointer(world.Input.ScreenSize / 2);
        return world.Widgets.UnderPointer?.IsSelfOrDescendantOf(LogoAnimationCanvas.Instance.Object) == true;
    }

    private static IEnumerable<bool> MeasureScreens()
    {
        // The main screen comes last, so that opening it is a real change and the popups start
        // from it.
        GameScreen[] screens =
        [
            GameScreen.Shop,
            GameScreen.SkillCardMenu,
            GameScreen.Hero,
            GameScreen.Quest,
            GameScreen.League,
            GameScreen.Settings,
            GameScreen.MainScreen,
        ];
        return screens.SelectMany(static screen =>
            Measure($"{screen}", () => Menus.OpenScreen(screen), () => Menus.CurrentGameScreen == screen)
        );
    }

    private static IEnumerable<bool> MeasurePopups()
    {
        // Must not be empty, since the first and the last card serve as arguments below.
        var cards = SkillCardController.Instance.GetAllSkillDatas();
        SpecialOfferController.CheckStarterPackageOffer(false);
        (FeedbackScreen Popup, object? Argument)[] popups =
        [
            (FeedbackScreen.ExitGame, null),
            (FeedbackScreen.PlayerName, null),
            (FeedbackScreen.NotFullyEquiped, GameScreen.Hero),
            (FeedbackScreen.SkillOverview, cards[0]),
            (FeedbackScreen.SkillProgress, cards[^1]),
            (FeedbackScreen.AskForSkillRepair, cards[0]),
            (FeedbackScreen.ExchangeToMana, new Reward(RewardType.Globes, 0, "")),
            (FeedbackScreen.NotEnoughCurrencyOffer, new Reward(RewardType.Gold, 100, "")),
            (FeedbackScreen.SpecialOffer, null),
            (FeedbackScreen.ShopPurchaseSuccess, IABController.Instance.DefaultIABItems[0]),
            (FeedbackScreen.LeagueDivision, 0),
            (FeedbackScreen.LevelUpUnlock, null),
        ];
        foreach (var (popup, argument) in popups)
        {
            foreach (
                bool frame in Measure(
                    $"{popup}",
                    () => Popups.OpenFeedbackScreen(popup, argument),
                    () => Popups.CurrentFeedbackScreen == popup
                )
            )
                yield return frame;
            // The extra frame keeps the closing out of the next popup's time, whose clock starts
            // only after it.
            Popups.CloseFeedbackScreen();
            yield return true;
        }
    }

    private static IEnumerable<bool> Measure(string name, Action open, Func<bool> isShown)
    {
        // Started before open, so that work done inside that call counts towards the first frame.
        var clock = Stopwatch.StartNew();
        open();
        double? shownAt = null;
        double worstFrame = 0;
        // Shown at 0.3 s, it is watched until 1.0 s; while it isn't shown, the limit stays at 2 +
        // 0.7 = 2.7 s.
        for (double last = 0; last < (shownAt ?? 2) + WatchSeconds; )
        {
            yield return true;
            double now = clock.Elapsed.TotalSeconds;
            worstFrame = Math.Max(worstFrame, now - last);
            shownAt ??= isShown() ? now : null;
            last = now;
        }
        // The exception leaves through RecordFrame and ends the whole run.
        if (shownAt is null)
            throw new InvalidOperationException($"{name} did not open");
        Log.Info($"{name}: shown after {shownAt * 1000:0} ms, worst frame {worstFrame * 1000:0} ms");
    }
}
