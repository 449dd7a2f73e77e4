namespace Marchwyn.Engine.Objects;

/// <summary>
/// One job of a scene object. Hooks run in this order: created, enabled, started, then fixed steps and frames,
/// disabled, destroyed.
/// </summary>
public abstract partial class Component : Thing
{
    private bool isEnabled = true;

    /// <summary>The object that carries this component; stays readable after its end.</summary>
    public SceneObject Object { get; internal set; }

    public string Name => Object.Name;

    /// <summary>The component's own switch; its hooks run only while the object is active, too.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;
            isEnabled = value;
            if (value)
                Switch.On(this);
            else
                Switch.Off(this);
        }
    }

    /// <summary>Enabled on an active object: the component that takes part in frames.</summary>
    public bool IsRunning => HasBeenEnabled;

    internal bool HasBeenCreated { get; set; }
    internal bool HasBeenEnabled { get; set; }
    internal bool HasBeenStarted { get; set; }

    /// <summary>Its last hooks run or have run: nothing switches it on again.</summary>
    internal bool IsEnding { get; set; }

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

    /// <summary>For the engine's own parts: follows the object's activity, whatever the component's own switch says.</summary>
    internal virtual void ObjectActivity(bool active) { }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public T? GetInChildren<T>(bool inactiveToo = false)
        where T : class => Object.GetInChildren<T>(inactiveToo);

    public T? GetInParents<T>()
        where T : class => Object.GetInParents<T>();

    /// <summary>Removes this component alone; its object stays.</summary>
    public void Destroy() => Destruction.Remove(this);

    public override string ToString() => $"{Object?.Path ?? "nowhere"} ({GetType().Name})";
}
