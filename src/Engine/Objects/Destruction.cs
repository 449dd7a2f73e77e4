namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;

/// <summary>Destroys objects and components synchronously.</summary>
internal static class Destruction
{
    public static void Destroy(SceneObject root)
    {
        if (root.IsDestroyed || root.IsDestroying)
            return;
        MarkDestroying(root, canBeRescued: false);
        if (root.IsActive)
            Activation.Deactivate(root);
        FinishDestruction(root);
        root.RemoveFromParent();
    }

    /// <summary>Removes one component from an object that stays.</summary>
    public static void DestroyComponent(Component component)
    {
        if (component.IsDestroying)
            return;
        var world = component.Object.World;
        ComponentEnabler.Disable(component);
        component.ObjectActiveChanged(false);
        FinishDestruction(component, world);
        world.Routines.StopAll(component);
        component.Object.Detach(component);
    }

    /// <summary>Rescues an object that was reparented out of a tree being destroyed.</summary>
    public static void CancelDestruction(SceneObject obj)
    {
        (obj.IsDestroying, obj.CanBeRescued) = (false, false);
        foreach (var child in obj.Children)
            CancelDestruction(child);
    }

    private static void MarkDestroying(SceneObject obj, bool canBeRescued)
    {
        if (obj.IsDestroying)
            return;
        (obj.IsDestroying, obj.CanBeRescued) = (true, canBeRescued);
        foreach (var child in obj.Children)
            MarkDestroying(child, canBeRescued: true);
    }

    private static void FinishDestruction(SceneObject obj)
    {
        // also marks objects that were added after destruction began
        (obj.IsDestroying, obj.CanBeRescued) = (true, false);
        for (int i = 0; i < obj.Components.Count; i++)
            FinishDestruction(obj.Components[i], obj.World);
        for (int i = 0; i < obj.ChildCount; i++)
            FinishDestruction(obj.Children[i]);
        obj.IsDestroyed = true;
    }

    private static void FinishDestruction(Component component, World world)
    {
        if (component.IsDestroying)
            return;
        component.IsDestroying = true;
        // still enabled if one of the object's own disabled hooks destroyed it
        ComponentEnabler.Disable(component);
        if (component.HasBeenCreated)
            SafeCall.Run(component, static target => target.Destroyed());
        component.IsDestroyed = true;
        world.Calls.CancelAll(component);
    }
}
