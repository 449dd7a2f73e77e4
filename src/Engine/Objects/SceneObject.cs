namespace Marchwyn.Engine.Objects;

using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Layout;

/// <summary>A named node of a scene, with a pose, components, children and an active flag.</summary>
public sealed partial class SceneObject : Destroyable
{
    private readonly List<Component> components = new(4);
    private bool selfActive = true;

    public SceneObject(string name = "object", SceneObject? parent = null, bool active = true)
    {
        Name = name;
        selfActive = active;
        World = World.Current;
        parent = parent.OrNull();
        if (parent is null)
            World.Scenes.DefaultScene.Add(this);
        else
            parent.InsertChild(this, parent.childList.Count);
        IsActive = active && (parent is null || parent.IsActive);
    }

    /// <summary>
    /// For the content loader: creates a detached object, whose hooks don't run until its tree is complete.
    /// </summary>
    internal SceneObject(string name, World world)
    {
        Name = name;
        World = world;
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public Layer Layer { get; set; }
    internal World World { get; }

    /// <summary>The scene that this object belongs to; its parent's, if it has one.</summary>
    public Scene? Scene => Root.RootScene;

    internal Scene? RootScene { get; set; }

    /// <summary>Destruction has begun, and its hooks are running.</summary>
    internal bool IsDestroying { get; set; }

    /// <summary>
    /// Being destroyed only because an ancestor is. A hook can rescue it by reparenting it, as pools do.
    /// </summary>
    internal bool CanBeRescued { get; set; }

    public IReadOnlyList<Component> Components => components;

    /// <summary>The object's UI rectangle, added on first access.</summary>
    public Rect Rect => RectOrNull ?? Add<Rect>();

    internal Rect? RectOrNull { get; private set; }

    /// <summary>The object's own flag, regardless of its ancestors. Setting it runs all hooks synchronously.</summary>
    public bool IsSelfActive
    {
        get => selfActive;
        set => SetActive(value);
    }

    /// <summary>Whether the object and all its ancestors are active.</summary>
    public bool IsActive { get; internal set; }

    public void SetActive(bool active)
    {
        if (selfActive == active || IsDestroyed)
            return;
        selfActive = active;
        if (IsDestroying)
            return;
        bool parentActive = Parent?.IsActive ?? RootScene is not null;
        if (active && parentActive)
            Activation.Activate(this);
        else if (!active && IsActive)
            Activation.Deactivate(this);
    }

    /// <summary>Sets the flag of an object that isn't in a scene yet.</summary>
    internal void SetActiveWithoutHooks(bool active) => selfActive = active;

    /// <summary>The path from the scene's root, for log messages and errors.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public T Add<T>()
        where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    public Component Add(Type type)
    {
        // component types have a constructor without parameters
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        return component;
    }

    private void Attach(Component component)
    {
        if (component is Widget && RectOrNull is null)
            Add<Rect>();
        AttachWithoutHooks(component);
        if (component is Rect rect)
            rect.InitPosition(localPosition);
        else if (component is Widget)
            RectOrNull!.ContentChanged(); // added above
        if (IsActive)
            Activation.ActivateAdded(component);
    }

    internal void AttachWithoutHooks(Component component)
    {
        component.Object = this;
        components.Add(component);
        if (component is Rect rect)
            RectOrNull = rect;
    }

    internal void Detach(Component component)
    {
        components.Remove(component);
        if (component == RectOrNull)
            RectOrNull = null;
    }

    /// <summary>Destroys the object and its descendants; their hooks run before this returns.</summary>
    public void Destroy() => Destruction.Destroy(this);

    /// <summary>Destroys the object after some seconds of game time.</summary>
    public void Destroy(float afterSeconds) => World.DelayedDestruction.Add(this, afterSeconds);

    public override string ToString() => Path;
}
