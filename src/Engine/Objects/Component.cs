namespace Marchwyn.Engine.Objects;

/// <summary>
/// A behaviour attached to a scene object. Hooks run in this order: created, enabled, started, then fixed steps and
/// frames, disabled, destroyed.
/// </summary>
public abstract partial class Component : Destroyable
{
    private bool isEnabled = true;

    /// <summary>The object that this component is attached to; still readable after destruction.</summary>
    public SceneObject Object { get; internal set; }

    public string Name => Object.Name;

    /// <summary>The component's own flag; its hooks run only while the object is active, too.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;
            isEnabled = value;
            if (value)
                ComponentEnabler.Enable(this);
            else
                ComponentEnabler.Disable(this);
        }
    }

    /// <summary>Enabled and on an active object.</summary>
    public bool IsRunning => HasBeenEnabled;

    internal bool HasBeenCreated { get; set; }
    internal bool HasBeenEnabled { get; set; }
    internal bool HasBeenStarted { get; set; }

    /// <summary>Destruction has begun; the component can't be enabled again.</summary>
    internal bool IsDestroying { get; set; }

    protected internal virtual void Created() { }

    protected internal virtual void Enabled() { }

    protected internal virtual void Started() { }

    protected internal virtual void FixedStep() { }

    protected internal virtual void Frame() { }

    protected internal virtual void LateFrame() { }

    protected internal virtual void Disabled() { }

    protected internal virtual void Destroyed() { }

    protected internal virtual void AppPaused(bool paused) { }

    protected internal virtual void Quitting() { }

    /// <summary>
    /// An engine-internal hook that follows the object's active state, regardless of <see cref="IsEnabled"/>.
    /// </summary>
    internal virtual void ObjectActiveChanged(bool active) { }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class => Object.GetInChildren<T>(includeInactive);

    public T? GetInParents<T>()
        where T : class => Object.GetInParents<T>();

    /// <summary>Removes this component alone; its object stays.</summary>
    public void Destroy() => Destruction.DestroyComponent(this);

    public override string ToString() => $"{Object?.Path ?? "unattached"} ({GetType().Name})";
}
