namespace Marchwyn.Engine.Objects;

/// <summary>Runs a component's enabled and disabled hooks and registers it with the loop.</summary>
internal static class ComponentEnabler
{
    public static void Enable(Component component)
    {
        // another component's created hook may enable this one before its own created hook has run
        if (
            component.HasBeenEnabled
            || !component.HasBeenCreated
            || !component.IsEnabled
            || component.IsDestroying
            || !component.Object.IsActive
        )
            return;
        component.HasBeenEnabled = true;
        component.Object.World.Hooks.Add(component);
        SafeCall.Run(component, static target => target.Enabled());
    }

    public static void Disable(Component component)
    {
        if (!component.HasBeenEnabled)
            return;
        component.HasBeenEnabled = false;
        component.Object.World.Hooks.Remove(component);
        SafeCall.Run(component, static target => target.Disabled());
    }
}
