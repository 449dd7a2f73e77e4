namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>
/// Somebody who starts the game for the first time and does what the tutorial asks, with nothing but pointer and keys.
/// He looks at the screen a few times a second and repeats what had no effect.
/// </summary>
internal sealed partial class NewPlayer : IDisposable
{
    private const double LookSeconds = 0.2;

    /// <summary>The longest time between two dialogs; a whole match fits in, which may take 672 s.</summary>
    private const double PatienceSeconds = 900;

    private readonly string folder = Directory.CreateTempSubdirectory("profile").FullName;
    private readonly bool hasBackend;
    private readonly FakeTimeProvider? clock;
    private GameWorld world;
    private int? port;
    private int waitedFrames;

    /// <param name="serverPort">Without one no server answers.</param>
    /// <param name="step">The tutorial step at which the profile begins.</param>
    public NewPlayer(int? serverPort = null, int? step = null, bool hasBackend = false, FakeTimeProvider? clock = null)
    {
        (port, this.hasBackend, this.clock) = (serverPort, hasBackend, clock);
        Log.Written += RecordComplaint;
        Start(step);
    }

    public static TutorialController Tutorial => TutorialController.Instance;

    public static int Step => Tutorial.CurrentTutorialStep;

    /// <summary>The dialog on the screen, if any.</summary>
    public static int? OpenDialog =>
        ZurazUIDialog.Instance.OrNull() is { } box && box.IsDialogOpen() ? box.CurrentDialogIndex : null;

    /// <summary>The cards that he owns.</summary>
    public static IEnumerable<(int Id, int Amount)> Cards =>
        from card in SkillCardController.Instance.GetAllSkillDatas()
        where card.Amount > 0
        select (card.ID, card.Amount);

    /// <summary>Raised whenever he looks at the screen.</summary>
    public event Action? Looking;

    /// <summary>Every dialog that has opened, in order, over all starts.</summary>
    public List<int> Dialogs { get; } = [];

    /// <summary>The warnings and errors that the game has logged.</summary>
    public List<string> Complaints { get; } = [];

    private static InputState Input => World.Current.Input;

    public static FeedbackScreen? Popup =>
        UIFeedbackController.Instance.IsAnyFeedbackScreenOpen()
            ? UIFeedbackController.Instance.CurrentFeedbackScreen
            : null;

    private static string Situation =>
        $"step {Step}, closed dialog {Tutorial.CurrentDialogIndex}, open dialog {OpenDialog}, "
        + $"screen {MenuWorld.Screen}, popup {Popup}";

    /// <summary>The components of a kind on all active objects.</summary>
    public static IEnumerable<T> Shown<T>()
        where T : Component =>
        World
            .Current.Scenes.All.SelectMany(static scene => scene.Roots)
            .SelectMany(static root => root.GetAllInChildren<T>())
            .Where(static found => found.Object.IsActive);

    public void PlayUntil(Func<bool> isDone)
    {
        int seen = Dialogs.Count;
        for (double since = Time.ExactNow; !isDone(); )
        {
            if (Dialogs.Count > seen)
                (seen, since) = (Dialogs.Count, Time.ExactNow);
            if (Time.ExactNow - since > PatienceSeconds)
                Assert.Fail($"stuck at {Situation}\n{string.Join('\n', Complaints.Distinct())}");
            Looking?.Invoke();
            if (OpenDialog is not null)
                ReadDialog();
            else if (MenuWorld.Screen == GameScreen.Battle)
                ActInMatch();
            else
                ActInMenus();
            if (!isDone())
                Advance(LookSeconds);
        }
    }

    public void PlayUntilDialog(int dialog) => PlayUntil(() => OpenDialog == dialog);

    /// <summary>Ends the game without a last save, and starts it again.</summary>
    public void Restart(int? serverPort = null)
    {
        world.Dispose();
        port = serverPort ?? port;
        Start(step: null);
    }

    public void Advance(double seconds = Clock.Step)
    {
        for (double passed = 0; passed < seconds - Clock.Tolerance; passed += Clock.Step)
        {
            // game time runs faster than real time, and must not outrun the server
            waitedFrames = GameWorld.IsWaitingForServer ? waitedFrames + 1 : 0;
            Thread.Sleep(Math.Min(2 * waitedFrames, 100));
            clock?.Advance(TimeSpan.FromSeconds(Clock.Step));
            world.Advance(Clock.Step);
        }
    }

    public void Dispose()
    {
        Log.Written -= RecordComplaint;
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Clicks the centre of a widget if it is shown; whatever lies on top gets the click.</summary>
    public bool Click(SceneObject? widget)
    {
        if (widget is not { IsActive: true })
            return false;
        MenuWorld.Tap(widget, () => Advance());
        return true;
    }

    public bool Click(string name) => Click(HudMatch.FindAll(name).FirstOrDefault(static found => found.IsActive));

    public void Click(Vector2 pixels)
    {
        Input.PressPointer(pixels);
        Advance();
        Input.ReleasePointer(pixels);
        Advance();
    }

    public void Press(string key)
    {
        Input.PressKey(key);
        Advance();
        Input.ReleaseKey(key);
        Advance();
    }

    /// <summary>Presses keys and clicks all over the screen, until a dialog opens.</summary>
    public void Fidget(RandomNumbers random)
    {
        foreach (string key in (string[])["Escape", "w", "e", "r", "q"])
            Press(key);
        for (int i = 0; i < 30 && OpenDialog is null; i++)
            Click(Input.ScreenSize * new Vector2(random.Range(0f, 1f), random.Range(0f, 1f)));
    }

    private void Start(int? step)
    {
        world = new GameWorld(
            isStarting: true,
            folder,
            hasBackend,
            port,
            hasTutorial: true,
            tutorialStep: step,
            clock: clock
        );
        ZurazUIDialog.OnTutorialDialogOpened += Dialogs.Add;
    }

    private void ReadDialog()
    {
        if (!Click("DialogTapArea"))
            Click("DialogContinue");
    }

    private void RecordComplaint(LogLevel level, string text)
    {
        // without a server its refusal is expected, and arrives in real time
        if (level != LogLevel.Info && (port is not null || !text.StartsWith("Connection refused")))
            Complaints.Add(text);
    }
}
