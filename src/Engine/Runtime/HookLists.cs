/*
 * Sorts enabled components into one HookList per loop hook, so that each phase of a frame visits
 * only components whose class overrides its hook. Add and Remove find the lists through the
 * component's class; the answer is worked out once by reflection and then cached. A component that
 * has not started also waits in a separate list, which RunStarted empties before the step, frame
 * and late-frame hooks run.
 */
namespace Marchwyn.Engine.Runtime;

using System.Reflection;
using Marchwyn.Engine.Objects;

/// <summary>The components that override each loop hook, in the order in which they were enabled.</summary>
internal sealed class HookLists
{
    private readonly Dictionary<Type, HookList[]> listsByType = [];
    private readonly List<Component> unstarted = [];
    private readonly HookList steps = new();
    private readonly HookList frames = new();
    private readonly HookList lateFrames = new();
    private readonly HookList all = new();

    public void Add(Component component)
    {
        if (!component.HasBeenStarted)
            unstarted.Add(component);
        foreach (var list in GetListsFor(component.GetType()))
            list.Add(component);
    }

    public void Remove(Component component)
    {
        if (!component.HasBeenStarted)
            unstarted.Remove(component);
        foreach (var list in GetListsFor(component.GetType()))
            list.Remove(component);
    }

    /// <summary>Runs pending started hooks, including those of components enabled meanwhile.</summary>
    public void RunStarted()
    {
        // Count is read anew on each pass and the index steps back after each removal, so the loop
        // keeps taking the first entry until none is left. If A and B wait and A's hook enables C,
        // the order is A, B, C.
        for (int i = 0; i < unstarted.Count; i++)
        {
            var component = unstarted[i];
            // Set before the hook runs, so a component that disables and enables itself in Started
            // is not queued a second time.
            component.HasBeenStarted = true;
            // remove it first: the hook may disable other components, which changes the list
            unstarted.RemoveAt(i--);
            SafeCall.Run(component, static item => item.Started());
        }
    }

    public void RunSteps() => steps.Run(static component => component.FixedStep());

    public void RunFrames() => frames.Run(static component => component.Frame());

    public void RunLateFrames() => lateFrames.Run(static component => component.LateFrame());

    public void RunAppPaused(bool paused) =>
        all.Run(
            paused ? static component => component.AppPaused(true) : static component => component.AppPaused(false)
        );

    public void RunQuitting() => all.Run(static component => component.Quitting());

    private HookList[] GetListsFor(Type type)
    {
        if (listsByType.TryGetValue(type, out var lists))
            return lists;
        // Every class gets this list, since RunAppPaused and RunQuitting call their hooks without
        // testing for an override.
        var found = new List<HookList> { all };
        if (Overrides(type, nameof(Component.FixedStep)))
            found.Add(steps);
        if (Overrides(type, nameof(Component.Frame)))
            found.Add(frames);
        if (Overrides(type, nameof(Component.LateFrame)))
            found.Add(lateFrames);
        return listsByType[type] = [.. found];
    }

    /// <summary>
    /// An override inherited from a class between Component and this type counts too, because the
    /// declaring type is then that class.
    /// </summary>
    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType
        != typeof(Component);
}
