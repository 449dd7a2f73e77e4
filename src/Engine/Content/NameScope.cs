namespace Marchwyn.Engine.Content;

using Marchwyn.Engine.Objects;

/// <summary>
/// The object names of one file. Each template instance has its own scope, so that two instances in a scene don't
/// reference each other's objects.
/// </summary>
internal sealed class NameScope(DefinitionReader? file, NameScope? parent)
{
    private readonly Dictionary<string, SceneObject> objects = [];

    // objects inside nested template instances, for references from outside
    private readonly Dictionary<string, SceneObject> nestedObjects = [];

    /// <summary>The nearest enclosing scope that belongs to this file.</summary>
    public NameScope FindScope(DefinitionReader? owner)
    {
        var scope = this;
        while (scope.File != owner && scope.Parent is { } next)
            scope = next;
        return scope;
    }

    public void Add(string name, SceneObject obj)
    {
        objects.TryAdd(name, obj);
        for (var scope = parent; scope is not null; scope = scope.Parent)
            scope.nestedObjects.TryAdd(name, obj);
    }

    public SceneObject? Find(string name) => objects.GetValueOrDefault(name) ?? nestedObjects.GetValueOrDefault(name);

    private DefinitionReader? File => file;
    private NameScope? Parent => parent;
}
