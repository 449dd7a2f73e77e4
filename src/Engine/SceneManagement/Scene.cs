namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Objects;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name) : Thing
{
    internal List<SceneObject> RootList { get; } = [];

    public string Name => name;
    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>On its way out: look-ups pass it over.</summary>
    public bool IsUnloading { get; internal set; }

    internal void Add(SceneObject root)
    {
        root.HomeScene = this;
        RootList.Add(root);
    }

    internal void End()
    {
        while (RootList.Count > 0)
        {
            var root = RootList[^1];
            root.Destroy();
            // one that is being destroyed already leaves the list by itself, but only after its hooks
            RootList.Remove(root);
        }
        IsGone = true;
    }
}
