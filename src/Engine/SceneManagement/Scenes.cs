namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Loads scenes and finds objects in the current world.</summary>
public static class Scenes
{
    private static SceneKeeper Keeper => World.Current.Scenes;

    /// <summary>The current level's name, or an empty string.</summary>
    public static string LevelName => Keeper.Level?.Name ?? "";

    public static SceneLoad Load(string name) => Keeper.Load(name);

    public static SceneLoad LoadLevel(string name) => Keeper.LoadLevel(name);

    public static void Unload(string name) => Keeper.Unload(name);

    public static bool IsLoaded(string name) => Keeper.IsLoaded(name);

    public static void Keep(SceneObject thing) => Keeper.Keep(thing);

    /// <summary>The first active object with this tag.</summary>
    public static SceneObject? FindByTag(string tag) => FirstOrNull(thing => thing.Tag == tag);

    public static SceneObject? FindByName(string name) => FirstOrNull(thing => thing.Name == name);

    public static List<SceneObject> FindAllByTag(string tag)
    {
        var found = new List<SceneObject>();
        Walk(thing =>
        {
            if (thing.Tag == tag)
                found.Add(thing);
            return false;
        });
        return found;
    }

    /// <summary>The first component of this type in any loaded scene.</summary>
    public static T? Find<T>(bool inactiveToo = false)
        where T : class
    {
        foreach (var scene in Keeper.All)
            if (!scene.IsUnloading)
                foreach (var root in scene.Roots)
                    if (root.GetInChildren<T>(inactiveToo) is { } found)
                        return found;
        return null;
    }

    private static SceneObject? FirstOrNull(Func<SceneObject, bool> fits)
    {
        SceneObject? found = null;
        Walk(thing =>
        {
            if (fits(thing))
                found = thing;
            return found is not null;
        });
        return found;
    }

    /// <summary>Visits active objects until the visitor returns true.</summary>
    private static void Walk(Func<SceneObject, bool> visit)
    {
        foreach (var scene in Keeper.All)
            if (!scene.IsUnloading)
                foreach (var root in scene.Roots)
                    if (Walk(root, visit))
                        return;
    }

    private static bool Walk(SceneObject place, Func<SceneObject, bool> visit)
    {
        if (!place.IsActive)
            return false;
        if (visit(place))
            return true;
        foreach (var child in place.Children)
            if (Walk(child, visit))
                return true;
        return false;
    }
}
