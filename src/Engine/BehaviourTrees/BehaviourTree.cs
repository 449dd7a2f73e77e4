namespace Marchwyn.Engine.BehaviourTrees;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Runs the tasks of a tree file for its object, when the <see cref="TreeManager"/> ticks it.
/// </summary>
public sealed class BehaviourTree : Component
{
    private readonly Dictionary<string, SharedVariable> variables = [];
    private readonly Dictionary<string, object?[]> events = [];
    private TreeTask? root;
    private bool isTreeEnabled = true;

    /// <summary>The name of a file in content/trees.</summary>
    public string Layout { get; set; }

    public bool IsTreeEnabled => isTreeEnabled && IsEnabled;

    /// <summary>Starts from the root at the next tick.</summary>
    public void EnableTree()
    {
        IsEnabled = true;
        isTreeEnabled = true;
    }

    /// <summary>Aborts the running tasks and drops pending events; variables keep their values.</summary>
    public void DisableTree()
    {
        isTreeEnabled = false;
        events.Clear();
        root?.Exit();
    }

    /// <summary>Queues an event until a task consumes it; a later one with the same name replaces it.</summary>
    public void SendEvent(string name, params object?[] arguments)
    {
        if (IsTreeEnabled)
            events[name] = arguments;
    }

    [PublicAPI]
    public T? GetVariable<T>(string name) =>
        variables.TryGetValue(name, out var variable) && variable is SharedVariable<T> typed ? typed.Value : default;

    /// <summary>Sets a variable; an unknown name or a value of another type is logged and ignored.</summary>
    public void SetVariable(string name, object? value)
    {
        if (
            variables.TryGetValue(name, out var variable)
            && (value is null ? !variable.ValueType.IsValueType : variable.ValueType.IsInstanceOfType(value))
        )
            variable.Boxed = value;
        else
            Log.WarnOnce($"{this}: variable '{name}' can't be {value ?? "none"}");
    }

    /// <summary>Clears all variables that reference objects or components, before the tree is reused.</summary>
    public void ClearObjectVariables()
    {
        foreach (var variable in variables.Values)
        {
            if (variable.ValueType.IsAssignableTo(typeof(Destroyable)))
                variable.Boxed = null;
        }
    }

    internal void Add(SharedVariable variable) => variables[variable.Name] = variable;

    internal SharedVariable? FindVariable(string name) => variables.GetValueOrDefault(name);

    internal object?[]? ConsumeEvent(string name) => events.Remove(name, out var arguments) ? arguments : null;

    internal void Tick()
    {
        if (!IsTreeEnabled)
            return;
        try
        {
            root?.Tick();
        }
        catch (Exception exception)
        {
            SafeCall.LogException(this, exception);
            root?.Exit();
        }
    }

    protected internal override void Created() => root = Object.World.Content.BuildTree(this, Layout);

    protected internal override void Enabled() => Object.World.Trees.Add(this);

    protected internal override void Disabled() => Object.World.Trees.Remove(this);
}
