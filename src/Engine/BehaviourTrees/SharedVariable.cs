namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>A named value of a behaviour tree, which its tasks and code read and write.</summary>
public abstract class SharedVariable
{
    public string Name { get; set; } = "";

    internal abstract Type ValueType { get; }
    internal abstract object? Boxed { get; set; }
}

/// <summary>A typed value. A task's slot holds the tree's variable if the layout binds it, otherwise its own.</summary>
public class SharedVariable<T> : SharedVariable
{
    public T Value { get; set; } = default!; // tasks check unset references for null

    internal override Type ValueType => typeof(T);

    internal override object? Boxed
    {
        get => Value;
        set => Value = (T)value!; // only values of this type are stored
    }

    public override string ToString() => $"{Name} = {Value}";
}

public sealed class SharedBool : SharedVariable<bool>;

public sealed class SharedInt : SharedVariable<int>;

public sealed class SharedFloat : SharedVariable<float>;

public sealed class SharedText : SharedVariable<string?>;

public sealed class SharedVector3 : SharedVariable<System.Numerics.Vector3>;

public sealed class SharedColor : SharedVariable<Rendering.Color>;
