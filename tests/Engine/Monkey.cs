/*
 * Shakes a scene with random changes and watches whether component hooks still arrive in a legal
 * order. Begin sets the seed and the first objects, Act makes one change, and CheckAll looks at
 * the result once things are at rest. Hook links them: it judges a call by the monkey's own flags,
 * updates these and in one of four cases calls Act from inside the engine's work. Since lists,
 * dice and depth are static, all monkeys draw from one sequence of numbers.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.SceneManagement;

/// <summary>Changes random objects from within its hooks, and detects hooks that run in the wrong state.</summary>
internal sealed class Monkey : Component
{
    private const int DeepestPrank = 3;

    private static readonly List<SceneObject> Objects = [];
    private static readonly List<Monkey> All = [];
    private static Random dice = new(0);
    private static int depth;

    /// <summary>
    /// What the hooks have told this monkey so far. Only the notes passed to Hook change these
    /// flags.
    /// </summary>
    private bool isMade,
        isOn,
        hasStarted,
        isOver;

    public static string? Wrong { get; private set; }

    /// <summary>
    /// The same seed gives the same dice. The lists and Wrong are not reset here.
    /// </summary>
    public static void Begin(int seed)
    {
        dice = new Random(seed);
        for (int i = 0; i < 6; i++)
            AddObject(null);
    }

    public static void Act()
    {
        // Things destroyed since the last call must go first, or an action could pick one of them.
        Objects.RemoveAll(static thing => !thing.Exists());
        All.RemoveAll(static monkey => !monkey.Exists());
        // Limits the recursion from Act to a hook and back: the fourth nested action still runs, a
        // fifth returns at once.
        if (depth > DeepestPrank || All.Count == 0 || Objects.Count == 0)
            return;
        depth++;
        var (thing, other, monkey) = (Any(Objects), Any(Objects), Any(All));
        switch (dice.Next(11))
        {
            // Keeps the scene small; with 25 or more things this roll does nothing.
            case 0 when Objects.Count < 25:
                AddObject(dice.Next(2) == 0 ? other : null);
                break;
            case 1 or 2 or 3:
                thing.SetActive(dice.Next(2) == 0);
                break;
            case 4:
                thing.Destroy();
                break;
            // A thing must not get a parent that hangs beneath it, which would close a ring.
            case 5 or 6 when !other.IsBelow(thing):
                thing.SetParent(dice.Next(3) == 0 ? null : other);
                break;
            case 7:
                monkey.IsEnabled = dice.Next(2) == 0;
                break;
            case 8:
                monkey.Destroy();
                break;
            case 9:
                Scenes.Keep(thing);
                break;
            // Routines are started on active objects only, as Walk expects an active one whenever
            // it resumes.
            case 10 when monkey.Object.IsActive:
                monkey.StartRoutine(monkey.Walk());
                break;
        }
        depth--;
    }

    /// <summary>Between frames, all active and enabled flags must be consistent.</summary>
    public static void CheckAll()
    {
        foreach (var thing in Objects.Where(static thing => thing.Exists()))
            Expect(
                thing.IsActive == (thing.IsSelfActive && thing.Parent is null or { IsActive: true })
                    && thing.Root.Exists(),
                thing,
                "active"
            );
        foreach (var monkey in All.Where(static monkey => monkey.Exists()))
            Expect(
                monkey.isOn == (monkey.IsEnabled && monkey.Object.IsActive) && monkey.isOn == monkey.IsRunning,
                monkey,
                "on"
            );
    }

    protected override void Created() => Hook(!isMade, () => isMade = true);

    protected override void Enabled() => Hook(isMade && !isOn && !isOver, () => isOn = true);

    protected override void Started() => Hook(isOn && !hasStarted, () => hasStarted = true);

    protected override void FixedStep() => Hook(isOn && hasStarted);

    protected override void Frame() => Hook(isOn && hasStarted);

    protected override void LateFrame() => Hook(isOn && hasStarted);

    protected override void Disabled() => Hook(isOn, () => isOn = false);

    protected override void Destroyed() => Hook(isMade && !isOn && !isOver, () => isOver = true);

    /// <summary>
    /// The list must not be empty: Next(0) gives 0, and there is no element 0.
    /// </summary>
    private static T Any<T>(List<T> list) => list[dice.Next(list.Count)];

    private static void AddObject(SceneObject? parent)
    {
        var thing = new SceneObject("thing", parent, active: dice.Next(4) != 0);
        // Listed before its monkeys are added, so that actions from their hooks can already pick
        // it.
        Objects.Add(thing);
        for (int i = dice.Next(3); i >= 0 && thing.Exists(); i--)
            All.Add(thing.Add<Monkey>());
    }

    private static void Expect(bool right, Thing who, string what)
    {
        if (!right)
            Wrong ??= $"{who}: {what}";
    }

    private void Hook(
        bool isRight,
        Action? note = null,
        [System.Runtime.CompilerServices.CallerMemberName] string hook = ""
    )
    {
        // The message is built before the note runs and so shows the state in which the hook
        // arrived. The compiler fills in the name of the calling method.
        Expect(isRight, this, $"{hook} came while made {isMade}, on {isOn}, started {hasStarted}, over {isOver}");
        note?.Invoke();
        if (dice.Next(4) == 0)
            Act();
    }

    private IEnumerator<Wait> Walk()
    {
        for (int i = 0; i < 3; i++)
        {
            // Each check comes after a wait, so it tests whether the engine still resumes a
            // routine that should have ended.
            yield return Wait.NextFrame;
            Hook(Object.IsActive && !isOver);
        }
    }
}
