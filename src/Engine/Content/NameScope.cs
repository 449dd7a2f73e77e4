namespace Marchwyn.Engine.Content;

using Marchwyn.Engine.Objects;

/// <summary>
/// The names that one file gives to its objects. Each copy of a template has names of its own, so that two copies
/// in one scene don't point into each other.
/// </summary>
internal sealed class NameScope(PlanReader? file, NameScope? outer)
{
    private readonly Dictionary<string, SceneObject> named = [];

    // what lies in copies of templates, for references from outside
    private readonly Dictionary<string, SceneObject> deeper = [];

    /// <summary>The nearest names of this file.</summary>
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
