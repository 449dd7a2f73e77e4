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
        var components = RentBuffer();
        MarkActive(root, components);
        RunHooks(components);
    }

    /// <summary>Activates a scene's roots together: all created hooks run before the first enabled hook.</summary>
    public static void ActivateAll(IReadOnlyList<SceneObject> roots)
    {
        var components = RentBuffer();
        foreach (var root in roots)
            if (root.IsSelfActive)
                MarkActive(root, components);
        RunHooks(components);
    }

    private static void RunHooks(List<Component> components)
    {
        foreach (var component in components)
            RunCreated(component);
        foreach (var component in components)
            ComponentEnabler.Enable(component);
        ReturnBuffer(components);
    }

    /// <summary>Runs the hooks of a component added to an active object.</summary>
    public static void ActivateAdded(Component component)
    {
        component.ObjectActiveChanged(true);
        RunCreated(component);
        ComponentEnabler.Enable(component);
    }

    public static void Deactivate(SceneObject root)
    {
        var components = RentBuffer();
        MarkInactive(root, components);
        foreach (var component in components)
            if (!component.Object.IsActive)
                ComponentEnabler.Disable(component);
        foreach (var component in components)
            if (!component.Object.IsActive)
                component.Object.World.Routines.StopAll(component);
        ReturnBuffer(components);
    }

    private static void MarkActive(SceneObject obj, List<Component> components)
    {
        obj.IsActive = true;
        obj.SkipInterpolation();
        CollectComponents(obj, components);
        for (int i = 0; i < obj.ChildCount; i++)
            if (obj.Child(i) is { IsSelfActive: true, IsActive: false, IsDestroying: false } child)
                MarkActive(child, components);
    }

    private static void MarkInactive(SceneObject obj, List<Component> components)
    {
        obj.IsActive = false;
        CollectComponents(obj, components);
        for (int i = 0; i < obj.ChildCount; i++)
            if (obj.Child(i) is { IsActive: true } child)
                MarkInactive(child, components);
    }

    // an index loop: pools toggle objects constantly, and foreach over an interface allocates
    private static void CollectComponents(SceneObject obj, List<Component> components)
    {
        for (int i = 0; i < obj.Components.Count; i++)
        {
            components.Add(obj.Components[i]);
            obj.Components[i].ObjectActiveChanged(obj.IsActive);
        }
    }

    private static void RunCreated(Component component)
    {
        if (component.HasBeenCreated || component.IsDestroying || !component.Object.IsActive)
            return;
        component.HasBeenCreated = true;
        SafeCall.Run(component, static target => target.Created());
    }

    private static List<Component> RentBuffer() => Buffers.TryPop(out var buffer) ? buffer : new List<Component>(64);

    private static void ReturnBuffer(List<Component> buffer)
    {
        buffer.Clear();
        Buffers.Push(buffer);
    }
}
