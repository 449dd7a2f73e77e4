namespace Marchwyn.Engine.Content;

using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// A parsed reference: <c>#outer/name.Component.Action(argument)</c>, where only the name is required.
/// </summary>
internal sealed class Reference
{
    private readonly Type type;

    public Reference(string text, Type type)
    {
        this.type = type;
        string[] parts = text[1..].Split('.', IsAction ? 3 : 2);
        Way = parts[0].Split('/');
        Component = parts.Length == (IsAction ? 3 : 2) ? parts[1] : null;
        if (!IsAction || parts.Length == 1)
            return;
        int bracket = parts[^1].IndexOf('(');
        Action = bracket < 0 ? parts[^1] : parts[^1][..bracket];
        Argument = bracket < 0 ? null : parts[^1][(bracket + 1)..].TrimEnd(')');
    }

    public string[] Way { get; }
    public string? Component { get; }
    public string? Action { get; }
    public string? Argument { get; }

    /// <summary>Whether the member is a delegate, so that the reference names a method.</summary>
    public bool IsAction => typeof(Delegate).IsAssignableFrom(type);

    /// <summary>What the referenced object must have, for error messages.</summary>
    public string Wanted => IsAction ? $"action '{Action}'" : Component ?? type.Name;

    /// <summary>Whether a component of this class satisfies the reference.</summary>
    public bool Fits(Type found) =>
        IsAction
            ? (Component is null || IsNamed(found, Component)) && ActionsOf(found).Any()
            : type.IsAssignableFrom(found) && (Component is null || found.Name == Component);

    /// <summary>
    /// Whether one of these objects can satisfy the reference, as far as is known before instantiation.
    /// </summary>
    public bool MayBeOneOf(List<ObjectPlan> plans) =>
        // every widget gets a Rect, even if the file doesn't list one
        Way.Length > 1
        || type == typeof(SceneObject)
        || type.IsAssignableFrom(typeof(Rect))
        || plans.Exists(plan => plan.Components.Exists(component => Fits(component.Type)));

    public IEnumerable<MethodInfo> ActionsOf(Type found) =>
        found
            .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(method => method.Name == Action);

    private static bool IsNamed(Type? found, string name)
    {
        for (; found is not null; found = found.BaseType)
            if (found.Name == name)
                return true;
        return false;
    }
}
