namespace Marchwyn.Engine.Content;

using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;

/// <summary>A reference taken apart: <c>#outer/name.Component.Action(argument)</c>, of which all but a name may be missing.</summary>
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

    /// <summary>The member wants a method to call, not a thing.</summary>
    public bool IsAction => typeof(Delegate).IsAssignableFrom(type);

    /// <summary>What the object of the name has to have.</summary>
    public string Wanted => IsAction ? $"action '{Action}'" : Component ?? type.Name;

    /// <summary>Whether a component of this class will do.</summary>
    public bool Fits(Type found) =>
        IsAction
            ? (Component is null || IsNamed(found, Component)) && ActionsOf(found).Any()
            : type.IsAssignableFrom(found) && (Component is null || found.Name == Component);

    /// <summary>Whether one of these objects will do, as far as can be told before any is made.</summary>
    public bool MayBeOneOf(List<ObjectPlan> plans) =>
        // every widget gets a rectangle, whatever the file says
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
