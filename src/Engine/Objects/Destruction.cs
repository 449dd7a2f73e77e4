namespace Marchwyn.Engine;

/// <summary>Ends objects and components; when a call returns, they read as absent everywhere.</summary>
internal static class Destruction
{
    public static void Destroy(SceneObject root)
    {
        if (root.IsGone || root.IsDying)
            return;
        MarkDying(root);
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
        world.Routines.StopAll(component);
        End(component, world);
        component.Object.Detach(component);
    }

    private static void MarkDying(SceneObject place)
    {
        place.IsDying = true;
        foreach (var child in place.Children)
            MarkDying(child);
    }

    private static void End(SceneObject place)
    {
        for (int i = 0; i < place.Components.Count; i++)
            End(place.Components[i], place.World);
        for (int i = 0; i < place.ChildCount; i++)
            End(place.Children[i]);
        place.IsGone = true;
    }

    private static void End(Component component, World world)
    {
        if (component.IsGone)
            return;
        if (component.HasBeenCreated)
        {
            try
            {
                component.Destroyed();
            }
            catch (Exception fault)
            {
                Guard.Report(component, fault);
            }
        }
        component.IsGone = true;
        world.Calls.CancelAll(component);
    }
}
