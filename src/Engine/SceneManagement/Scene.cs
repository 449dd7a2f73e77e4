namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Objects;

/// <summary>A set of root objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name) : Destroyable
{
    internal List<SceneObject> RootList { get; } = [];

    public string Name => name;
    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>Marked for unloading; lookups skip it.</summary>
    public bool IsUnloading { get; internal set; }

    internal void Add(SceneObject root)
    {
        root.RootScene = this;
        RootList.Add(root);
    }

    internal void DestroyAll()
    {
        while (RootList.Count > 0)
        {
            var root = RootList[^1];
            root.Destroy();
            // a root that is already being destroyed would only remove itself after its hooks
            RootList.Remove(root);
        }
        IsDestroyed = true;
    }
}
