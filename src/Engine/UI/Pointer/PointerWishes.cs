namespace Marchwyn.Engine.UI.Pointer;

using System.Reflection;
using Marchwyn.Engine.Objects;

/// <summary>Finds out which pointer hooks a component class overrides.</summary>
internal static class PointerWishes
{
    private const BindingFlags Hooks = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly (string Hook, PointerWish Kind)[] Meaning =
    [
        (nameof(Component.PointerPressed), PointerWish.Press),
        (nameof(Component.PointerReleased), PointerWish.Press),
        (nameof(Component.PointerLeft), PointerWish.Press),
        (nameof(Component.PointerReturned), PointerWish.Press),
        (nameof(Component.PointerClicked), PointerWish.Press),
        (nameof(Component.DragBegan), PointerWish.Drag),
        (nameof(Component.Dragged), PointerWish.Drag),
        (nameof(Component.DragEnded), PointerWish.Drag),
        (nameof(Component.WheelTurned), PointerWish.Wheel),
    ];

    private static readonly Dictionary<Type, PointerWish> Known = [];

    /// <summary>The events that an object's running components listen to.</summary>
    public static PointerWish Of(SceneObject thing)
    {
        var wish = PointerWish.None;
        for (int i = 0; i < thing.Components.Count; i++)
            if (thing.Components[i] is { IsRunning: true } component)
                wish |= Of(component.GetType());
        return wish;
    }

    /// <summary>The object itself, or its nearest ancestor, that listens to these events.</summary>
    public static SceneObject? FindListener(SceneObject? from, PointerWish wish)
    {
        while (from is not null && (Of(from) & wish) == 0)
            from = from.Parent;
        return from;
    }

    private static PointerWish Of(Type type)
    {
        if (!Known.TryGetValue(type, out var wish))
        {
            foreach (var (hook, meant) in Meaning)
                if (type.GetMethod(hook, Hooks)!.DeclaringType != typeof(Component)) // every component has these methods
                    wish |= meant;
            Known[type] = wish;
        }
        return wish;
    }
}

[Flags]
internal enum PointerWish
{
    None = 0,
    Press = 1,
    Drag = 2,
    Wheel = 4,
}
