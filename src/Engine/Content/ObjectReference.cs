namespace Marchwyn.Engine.Content;

using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// A parsed reference: <c>#outer/name.Component.Action(argument)</c>, where only the name is required.
/// </summary>
internal sealed class ObjectReference
{
    private readonly Type type;

    public ObjectReference(string text, Type type)
    {
        this.type = type;
        string[] parts = text[1..].Split('.', IsAction ? 3 : 2);
        Path = parts[0].Split('/');
        Component = parts.Length == (IsAction ? 3 : 2) ? parts[1] : null;
        if (!IsAction || parts.Length == 1)
            return;
        int bracket = parts[^1].IndexOf('(');
        Action = bracket < 0 ? parts[^1] : parts[^1][..bracket];
        Argument = bracket < 0 ? null : parts[^1][(bracket + 1)..].TrimEnd(')');
    }

    public string[] Path { get; }
    public string? Component { get; }
    public string? Action { get; }
    public string? Argument { get; }

    /// <summary>Whether the member is a delegate, so that the reference names a method.</summary>
    public bool IsAction => typeof(Delegate).IsAssignableFrom(type);

    /// <summary>What the referenced object must have, for error messages.</summary>
    public string ExpectedTarget => IsAction ? $"action '{Action}'" : Component ?? type.Name;

    /// <summary>Whether a component of this class satisfies the reference.</summary>
    public bool Matches(Type candidate) =>
        IsAction
            ? (Component is null || IsOrDerivesFrom(candidate, Component)) && FindActions(candidate).Any()
            : type.IsAssignableFrom(candidate) && (Component is null || candidate.Name == Component);

    /// <summary>
    /// Whether one of these objects can satisfy the reference, as far as is known before instantiation.
    /// </summary>
    public bool CanResolveTo(List<ObjectDefinition> definitions) =>
        // every widget gets a Rect, even if the file doesn't list one
        type == typeof(SceneObject)
        || type.IsAssignableFrom(typeof(Rect))
        || definitions.Exists(definition => definition.Components.Exists(component => Matches(component.Type)));

    public IEnumerable<MethodInfo> FindActions(Type candidate) =>
        candidate
            .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(method => method.Name == Action);

    private static bool IsOrDerivesFrom(Type? candidate, string name)
    {
        for (; candidate is not null; candidate = candidate.BaseType)
            if (candidate.Name == name)
                return true;
        return false;
    }
}
