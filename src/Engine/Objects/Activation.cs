namespace Marchwyn.Engine.Objects;

/// <summary>
/// Activates and deactivates object trees. On activation all created hooks run first, then all enabled hooks. Hooks may
/// activate, reparent or destroy any object meanwhile.
/// </summary>
internal static class Activation
{
    private static readonly Stack<List<Component>> Buffers = new();

    public static void Activate(SceneObject root)
    {
        var reached = Borrow();
        Mark(root, reached);
        RunHooks(reached);
    }

    /// <summary>Activates a scene's roots together: all created hooks run before the first enabled hook.</summary>
    public static void ActivateAll(IReadOnlyList<SceneObject> roots)
    {
        var reached = Borrow();
        foreach (var root in roots)
            if (root.IsSelfActive)
                Mark(root, reached);
        RunHooks(reached);
    }

    private static void RunHooks(List<Component> reached)
    {
        foreach (var component in reached)
            Create(component);
        foreach (var component in reached)
            Switch.On(component);
        Return(reached);
    }

    /// <summary>Runs the hooks of a component added to an active object.</summary>
    public static void Appear(Component component)
    {
        component.ObjectActivity(true);
        Create(component);
        Switch.On(component);
    }

    public static void Deactivate(SceneObject root)
    {
        var reached = Borrow();
        Unmark(root, reached);
        foreach (var component in reached)
            if (!component.Object.IsActive)
                Switch.Off(component);
        foreach (var component in reached)
            if (!component.Object.IsActive)
                component.Object.World.Routines.StopAll(component);
        Return(reached);
    }

    private static void Mark(SceneObject place, List<Component> reached)
    {
        place.IsActive = true;
        place.SkipSmoothing();
        Reach(place, reached);
        for (int i = 0; i < place.ChildCount; i++)
            if (place.Child(i) is { IsSelfActive: true, IsActive: false, IsDying: false } child)
                Mark(child, reached);
    }

    private static void Unmark(SceneObject place, List<Component> reached)
    {
        place.IsActive = false;
        Reach(place, reached);
        for (int i = 0; i < place.ChildCount; i++)
            if (place.Child(i) is { IsActive: true } child)
                Unmark(child, reached);
    }

    // an index loop: pools toggle objects constantly, and foreach over an interface allocates
    private static void Reach(SceneObject place, List<Component> reached)
    {
        for (int i = 0; i < place.Components.Count; i++)
        {
            reached.Add(place.Components[i]);
            place.Components[i].ObjectActivity(place.IsActive);
        }
    }

    private static void Create(Component component)
    {
        if (component.HasBeenCreated || component.IsEnding || !component.Object.IsActive)
            return;
        component.HasBeenCreated = true;
        Guard.Run(component, static one => one.Created());
    }

    private static List<Component> Borrow() => Buffers.TryPop(out var buffer) ? buffer : new List<Component>(64);

    private static void Return(List<Component> buffer)
    {
        buffer.Clear();
        Buffers.Push(buffer);
    }
}
