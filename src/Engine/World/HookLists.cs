namespace Marchwyn.Engine;

using System.Reflection;

/// <summary>Who wants which hook of the loop, in the order in which they were enabled.</summary>
internal sealed class HookLists
{
    private static readonly Dictionary<Type, Wish> Wishes = [];

    private readonly List<Component> fresh = [];
    private readonly HookList steps = new();
    private readonly HookList frames = new();
    private readonly HookList lateFrames = new();
    private readonly HookList all = new();

    [Flags]
    private enum Wish { None = 0, FixedStep = 1, Frame = 2, LateFrame = 4 }

    public void Add(Component component)
    {
        if (!component.HasBeenStarted)
            fresh.Add(component);
        var wish = WishOf(component.GetType());
        all.Add(component);
        if ((wish & Wish.FixedStep) != 0)
            steps.Add(component);
        if ((wish & Wish.Frame) != 0)
            frames.Add(component);
        if ((wish & Wish.LateFrame) != 0)
            lateFrames.Add(component);
    }

    public void Remove(Component component)
    {
        if (!component.HasBeenStarted)
            fresh.Remove(component);
        var wish = WishOf(component.GetType());
        all.Remove(component);
        if ((wish & Wish.FixedStep) != 0)
            steps.Remove(component);
        if ((wish & Wish.Frame) != 0)
            frames.Remove(component);
        if ((wish & Wish.LateFrame) != 0)
            lateFrames.Remove(component);
    }

    /// <summary>Runs the started hooks that are due; those that appear meanwhile too.</summary>
    public void StartFresh()
    {
        for (int i = 0; i < fresh.Count; i++)
        {
            var component = fresh[i];
            component.HasBeenStarted = true;
            // a hook may switch others off: what stands before i has been dealt with
            fresh.RemoveAt(i--);
            Guard.Run(component, static one => one.Started());
        }
    }

    public void RunSteps() => steps.Run(static component => component.FixedStep());
    public void RunFrames() => frames.Run(static component => component.Frame());
    public void RunLateFrames() => lateFrames.Run(static component => component.LateFrame());
    public void TellPause(bool paused) => all.Run(paused ? static c => c.AppPaused(true) : static c => c.AppPaused(false));
    public void TellQuit() => all.Run(static component => component.Quitting());

    private static Wish WishOf(Type type)
    {
        if (Wishes.TryGetValue(type, out var wish))
            return wish;
        wish = (Overrides(type, nameof(Component.FixedStep)) ? Wish.FixedStep : 0)
            | (Overrides(type, nameof(Component.Frame)) ? Wish.Frame : 0)
            | (Overrides(type, nameof(Component.LateFrame)) ? Wish.LateFrame : 0);
        Wishes[type] = wish;
        return wish;
    }

    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
