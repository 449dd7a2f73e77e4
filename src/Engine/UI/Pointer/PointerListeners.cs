namespace Marchwyn.Engine.UI.Pointer;

using System.Reflection;
using Marchwyn.Engine.Objects;

/// <summary>Finds out which pointer hooks a component class overrides.</summary>
internal static class PointerListeners
{
    private const BindingFlags HookFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly (string Hook, PointerEventKinds Kind)[] HookKinds =
    [
        (nameof(Component.PointerPressed), PointerEventKinds.Press),
        (nameof(Component.PointerReleased), PointerEventKinds.Press),
        (nameof(Component.PointerLeft), PointerEventKinds.Press),
        (nameof(Component.PointerReturned), PointerEventKinds.Press),
        (nameof(Component.PointerClicked), PointerEventKinds.Press),
        (nameof(Component.DragBegan), PointerEventKinds.Drag),
        (nameof(Component.Dragged), PointerEventKinds.Drag),
        (nameof(Component.DragEnded), PointerEventKinds.Drag),
        (nameof(Component.WheelScrolled), PointerEventKinds.Wheel),
    ];

    private static readonly Dictionary<Type, PointerEventKinds> Cache = [];

    /// <summary>The events that an object's running components listen to.</summary>
    public static PointerEventKinds GetKinds(SceneObject obj)
    {
        var kinds = PointerEventKinds.None;
        for (int i = 0; i < obj.Components.Count; i++)
            if (obj.Components[i] is { IsRunning: true } component)
                kinds |= GetKinds(component.GetType());
        return kinds;
    }

    /// <summary>The object itself, or its nearest ancestor, that listens to these events.</summary>
    public static SceneObject? FindListener(SceneObject? from, PointerEventKinds kinds)
    {
        while (from is not null && (GetKinds(from) & kinds) == 0)
            from = from.Parent;
        return from;
    }

    private static PointerEventKinds GetKinds(Type type)
    {
        if (!Cache.TryGetValue(type, out var kinds))
        {
            foreach (var (hook, kind) in HookKinds)
                // every component has these methods
                if (type.GetMethod(hook, HookFlags)!.DeclaringType != typeof(Component))
                    kinds |= kind;
            Cache[type] = kinds;
        }
        return kinds;
    }
}

[Flags]
internal enum PointerEventKinds
{
    None = 0,
    Press = 1,
    Drag = 2,
    Wheel = 4,
}
