/*
 * Stress-tests component lifecycle hooks with a seeded stream of random changes. Begin fills the
 * world, DoRandomAction changes one thing at a time, and CheckAll compares the flags each fuzzer
 * keeps about itself with what the engine reports. The hooks go through CheckHook, which checks
 * the state, records the new one and sometimes calls DoRandomAction again, so that changes also
 * land in the middle of other changes. The object lists, the random source and the depth are
 * static and thus shared by all fuzzers.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.SceneManagement;

/// <summary>Changes random objects from within its hooks, and detects hooks that run in the wrong state.</summary>
internal sealed class LifecycleFuzzer : Component
{
    private const int MaxDepth = 3;

    private static readonly List<SceneObject> Objects = [];
    private static readonly List<LifecycleFuzzer> All = [];
    private static Random random = new(0);
    private static int depth;

    /// <summary>
    /// Kept by the hooks alone, so that it is independent of the engine's own flags: isRunning is
    /// this record, the inherited IsRunning is the engine's answer.
    /// </summary>
    private bool isCreated,
        isRunning,
        hasStarted,
        isDestroyed;

    /// <summary>
    /// Null as long as every check has held. Later failures do not replace the first, as they may
    /// only follow from it.
    /// </summary>
    public static string? FirstFailure { get; private set; }

    public static void Begin(int seed)
    {
        random = new Random(seed);
        for (int i = 0; i < 6; i++)
            AddObject(null);
    }

    public static void DoRandomAction()
    {
        // Pruning comes before the count checks, because a pick from an empty list would throw.
        Objects.RemoveAll(static obj => !obj.Exists());
        All.RemoveAll(static fuzzer => !fuzzer.Exists());
        if (depth > MaxDepth || All.Count == 0 || Objects.Count == 0)
            return;
        // Calls nest through the hooks. With depth 0 to 3 on entry an action runs, with 4 it
        // returns, so at most four actions are under way at once.
        depth++;
        // Picked before the action, since nested calls may change both lists while it runs. obj
        // and other can be the same object.
        var (obj, other, fuzzer) = (PickRandom(Objects), PickRandom(Objects), PickRandom(All));
        // A case whose guard fails does nothing, so some calls pass without a change.
        switch (random.Next(11))
        {
            case 0 when Objects.Count < 25:
                AddObject(random.Next(2) == 0 ? other : null);
                break;
            case 1 or 2 or 3:
                obj.SetActive(random.Next(2) == 0);
                break;
            case 4:
                obj.Destroy();
                break;
            // The guard covers both 5 and 6 and keeps an object from becoming its own ancestor.
            case 5 or 6 when !other.IsSelfOrDescendantOf(obj):
                obj.SetParent(random.Next(3) == 0 ? null : other);
                break;
            case 7:
                fuzzer.IsEnabled = random.Next(2) == 0;
                break;
            case 8:
                fuzzer.Destroy();
                break;
            case 9:
                Scenes.MakePersistent(obj);
                break;
            case 10 when fuzzer.Object.IsActive:
                fuzzer.StartRoutine(fuzzer.ShortRoutine());
                break;
        }
        depth--;
    }

    /// <summary>Between frames, all active and enabled flags must be consistent.</summary>
    public static void CheckAll()
    {
        // An object is active exactly when its own flag is set and its parent is either missing or
        // active itself.
        foreach (var obj in Objects.Where(static obj => obj.Exists()))
            Expect(
                obj.IsActive == (obj.IsSelfActive && obj.Parent is null or { IsActive: true }) && obj.Root.Exists(),
                obj,
                "active"
            );
        foreach (var fuzzer in All.Where(static fuzzer => fuzzer.Exists()))
            Expect(
                fuzzer.isRunning == (fuzzer.IsEnabled && fuzzer.Object.IsActive)
                    && fuzzer.isRunning == fuzzer.IsRunning
                    && fuzzer.Object.Exists(),
                fuzzer,
                "on"
            );
    }

    protected override void Created() => CheckHook(!isCreated, () => isCreated = true);

    protected override void Enabled() => CheckHook(isCreated && !isRunning && !isDestroyed, () => isRunning = true);

    protected override void Started() => CheckHook(isRunning && !hasStarted, () => hasStarted = true);

    protected override void FixedStep() => CheckHook(isRunning && hasStarted);

    protected override void Frame() => CheckHook(isRunning && hasStarted);

    protected override void LateFrame() => CheckHook(isRunning && hasStarted);

    protected override void Disabled() => CheckHook(isRunning, () => isRunning = false);

    protected override void Destroyed() => CheckHook(isCreated && !isRunning && !isDestroyed, () => isDestroyed = true);

    private static T PickRandom<T>(List<T> list) => list[random.Next(list.Count)];

    private static void AddObject(SceneObject? parent)
    {
        // Three in four objects start active.
        var obj = new SceneObject("thing", parent, active: random.Next(4) != 0);
        Objects.Add(obj);
        // Adds one to three fuzzers, as i starts at 0 to 2 and 0 still counts. A hook may destroy
        // the object meanwhile, which ends the loop.
        for (int i = random.Next(3); i >= 0 && obj.Exists(); i--)
            All.Add(obj.Add<LifecycleFuzzer>());
    }

    private static void Expect(bool condition, Destroyable subject, string message)
    {
        if (!condition)
            FirstFailure ??= $"{subject}: {message}";
    }

    private void CheckHook(
        bool isExpected,
        Action? record = null,
        [System.Runtime.CompilerServices.CallerMemberName] string hook = ""
    )
    {
        Expect(
            isExpected,
            this,
            $"{hook} came while made {isCreated}, on {isRunning}, started {hasStarted}, over {isDestroyed}"
        );
        // Recorded before the random action: if that disables this fuzzer from within Enabled,
        // Disabled must already find isRunning true.
        record?.Invoke();
        if (random.Next(4) == 0)
            DoRandomAction();
    }

    private IEnumerator<Wait> ShortRoutine()
    {
        for (int i = 0; i < 3; i++)
        {
            yield return Wait.NextFrame;
            // Only the object must be active here, so a routine may go on while its fuzzer is
            // disabled.
            CheckHook(Object.IsActive && !isDestroyed);
        }
    }
}
