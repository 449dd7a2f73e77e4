namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

/// <summary>Destroys objects and components synchronously.</summary>
internal static class Destruction
{
    public static void Destroy(SceneObject root)
    {
        if (root.IsGone || root.IsDying)
            return;
        MarkDying(root, mayEscape: false);
        if (root.IsActive)
            Activation.Deactivate(root);
        End(root);
        root.Leave();
    }

    /// <summary>Removes one component from an object that stays.</summary>
    public static void Remove(Component component)
    {
        if (component.IsGone)
            return;
        var world = component.Object.World;
        Switch.Off(component);
        component.ObjectActivity(false);
        End(component, world);
        world.Routines.StopAll(component);
        component.Object.Detach(component);
    }

    /// <summary>Rescues an object that was reparented out of a tree being destroyed.</summary>
    public static void Spare(SceneObject place)
    {
        (place.IsDying, place.MayEscape) = (false, false);
        foreach (var child in place.Children)
            Spare(child);
    }

    private static void MarkDying(SceneObject place, bool mayEscape)
    {
        if (place.IsDying)
            return;
        (place.IsDying, place.MayEscape) = (true, mayEscape);
        foreach (var child in place.Children)
            MarkDying(child, mayEscape: true);
    }

    private static void End(SceneObject place)
    {
        // also marks objects that were added after destruction began
        (place.IsDying, place.MayEscape) = (true, false);
        for (int i = 0; i < place.Components.Count; i++)
            End(place.Components[i], place.World);
        for (int i = 0; i < place.ChildCount; i++)
            End(place.Children[i]);
        place.IsGone = true;
    }

    private static void End(Component component, World world)
    {
        if (component.IsEnding)
            return;
        component.IsEnding = true;
        // still enabled if one of the object's own disabled hooks destroyed it
        Switch.Off(component);
        if (component.HasBeenCreated)
            Guard.Run(component, static one => one.Destroyed());
        component.IsGone = true;
        world.Calls.CancelAll(component);
    }
}
