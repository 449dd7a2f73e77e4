/*
 * Passes scene requests to the SceneSystem of World.Current and searches that system's scenes for
 * objects. The searches by tag and name all go through Walk, which takes scenes in list order and
 * a parent before its children, so "first" means first in that order. Find<T> goes root by root
 * instead and leaves the descent to GetInChildren. Every search skips scenes marked as unloading,
 * since these stay in the list until the system's next Advance.
 */
namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Loads scenes and finds objects in the current world.</summary>
public static class Scenes
{
    /// <summary>
    /// Looked up on each use, so calls follow a change of the current world.
    /// </summary>
    private static SceneSystem System => World.Current.Scenes;

    /// <summary>The current level's name, or an empty string.</summary>
    public static string LevelName => System.Level?.Name ?? "";

    /// <summary>
    /// Only queues the load; SceneSystem.Advance builds it over later frames and reports through
    /// the returned object.
    /// </summary>
    public static SceneLoad Load(string name) => System.Load(name);

    public static SceneLoad LoadLevel(string name) => System.LoadLevel(name);

    public static void Unload(string name) => System.Unload(name);

    [PublicAPI]
    public static bool IsLoaded(string name) => System.IsLoaded(name);

    public static void MakePersistent(SceneObject obj) => System.MakePersistent(obj);

    /// <summary>The first active object with this tag.</summary>
    public static SceneObject? FindByTag(string tag) => FirstOrNull(obj => obj.Tag == tag);

    [PublicAPI]
    public static SceneObject? FindByName(string name) => FirstOrNull(obj => obj.Name == name);

    public static List<SceneObject> FindAllByTag(string tag)
    {
        var found = new List<SceneObject>();
        // The visitor returns false even on a match, so the walk goes on and collects the rest.
        Walk(obj =>
        {
            if (obj.Tag == tag)
                found.Add(obj);
            return false;
        });
        return found;
    }

    /// <summary>The first component of this type in any loaded scene.</summary>
    public static T? Find<T>(bool includeInactive = false)
        where T : class
    {
        foreach (var scene in System.All)
            if (!scene.IsUnloading)
                foreach (var root in scene.Roots)
                    if (root.GetInChildren<T>(includeInactive) is { } found)
                        return found;
        return null;
    }

    private static SceneObject? FirstOrNull(Func<SceneObject, bool> predicate)
    {
        SceneObject? found = null;
        Walk(obj =>
        {
            if (predicate(obj))
                found = obj;
            // True ends the walk at the first match, so a later one can't overwrite it.
            return found is not null;
        });
        return found;
    }

    /// <summary>Visits active objects until the visitor returns true.</summary>
    private static void Walk(Func<SceneObject, bool> visit)
    {
        foreach (var scene in System.All)
            if (!scene.IsUnloading)
                foreach (var root in scene.Roots)
                    if (Walk(root, visit))
                        return;
    }

    private static bool Walk(SceneObject obj, Func<SceneObject, bool> visit)
    {
        // An inactive object hides its whole subtree, whatever state its children are in.
        if (!obj.IsActive)
            return false;
        if (visit(obj))
            return true;
        for (int i = 0; i < obj.ChildCount; i++)
            if (Walk(obj.Child(i), visit))
                return true;
        return false;
    }
}
