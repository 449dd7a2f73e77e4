namespace Marchwyn.Engine.Objects;

public sealed partial class SceneObject
{
    /// <summary>The first component of this class or interface on the object.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in components)
            if (component is T { } found && !component.IsDestroyed)
                return found;
        return null;
    }

    /// <summary>Gets a component that must exist; throws if it is missing.</summary>
    public T GetRequired<T>()
        where T : class => Get<T>() ?? throw new InvalidOperationException($"{Path} has no {typeof(T).Name}");

    public void GetAll<T>(List<T> results)
        where T : class
    {
        foreach (var component in components)
            if (component is T { } found && !component.IsDestroyed)
                results.Add(found);
    }

    /// <summary>Searches the object itself, then its children, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActive)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in childList)
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActive)
            return;
        GetAll(results);
        foreach (var child in childList)
            child.GetAllInChildren(results, includeInactive);
    }

    /// <summary>Searches the object itself, then upwards.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var ancestor = this; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A child by its name, or by a path such as "Panel/Title".</summary>
    public SceneObject? Child(string name)
    {
        int slash = name.IndexOf('/');
        string first = slash < 0 ? name : name[..slash];
        foreach (var child in childList)
            if (child.Name == first)
                return slash < 0 ? child : child.Child(name[(slash + 1)..]);
        return null;
    }

    public SceneObject Child(int index) => childList[index];

    /// <summary>The first descendant with this name, depth first.</summary>
    public SceneObject? FindDescendant(string name)
    {
        foreach (var child in childList)
        {
            if (child.Name == name)
                return child;
            if (child.FindDescendant(name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// Calls the method with this name on every component that has it, for animation events and messages. Returns
    /// whether any component had it.
    /// </summary>
    public bool Send(string method, object? argument = null)
    {
        bool wasHandled = false;
        foreach (var component in components.ToArray())
            if (!component.IsDestroyed)
                wasHandled |= MethodInvoker.TryCall(component, method, argument);
        return wasHandled;
    }
}
