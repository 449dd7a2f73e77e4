namespace Marchwyn.Engine.Content;

using Marchwyn.Engine.Objects;

/// <summary>
/// The object names of one file. Each template instance has its own scope, so that two instances in a scene don't
/// reference each other's objects.
/// </summary>
internal sealed class NameScope(PlanReader? file, NameScope? outer)
{
    private readonly Dictionary<string, SceneObject> named = [];

    // objects inside nested template instances, for references from outside
    private readonly Dictionary<string, SceneObject> deeper = [];

    /// <summary>The nearest enclosing scope that belongs to this file.</summary>
    public NameScope Of(PlanReader? wanted)
    {
        var scope = this;
        while (scope.File != wanted && scope.Outer is { } next)
            scope = next;
        return scope;
    }

    public void Add(string name, SceneObject thing)
    {
        named.TryAdd(name, thing);
        for (var scope = outer; scope is not null; scope = scope.Outer)
            scope.deeper.TryAdd(name, thing);
    }

    public SceneObject? Find(string name) => named.GetValueOrDefault(name) ?? deeper.GetValueOrDefault(name);

    private PlanReader? File => file;
    private NameScope? Outer => outer;
}
