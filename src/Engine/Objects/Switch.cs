namespace Marchwyn.Engine.Objects;

/// <summary>Runs the enabled and disabled hooks of one component and lists it for the loop.</summary>
internal static class Switch
{
    public static void On(Component component)
    {
        // one that a neighbour's created hook enables has its own created hook still before it
        if (
            component.HasBeenEnabled
            || !component.HasBeenCreated
            || !component.IsEnabled
            || component.IsEnding
            || !component.Object.IsActive
        )
            return;
        component.HasBeenEnabled = true;
        component.Object.World.Hooks.Add(component);
        Guard.Run(component, static one => one.Enabled());
    }

    public static void Off(Component component)
    {
        if (!component.HasBeenEnabled)
            return;
        component.HasBeenEnabled = false;
        component.Object.World.Hooks.Remove(component);
        Guard.Run(component, static one => one.Disabled());
    }
}
