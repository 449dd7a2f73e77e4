namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>An object tree stored in its own file, which can be instantiated any number of times.</summary>
public sealed class Template
{
    internal Template(string name) => Name = name;

    public string Name { get; }
    internal ObjectDefinition Definition { get; set; }

    /// <summary>False while its file is being read; until then it can be referenced, but not instantiated.</summary>
    internal bool IsLoaded => Definition is not null;

    /// <summary>
    /// Instantiates the template. Unless it is stored inactive, its created and enabled hooks have run on return.
    /// </summary>
    /// <param name="beforeActivation">Called with the new object before any of its hooks run.</param>
    public SceneObject Create(
        Vector3? position = null,
        Quaternion? rotation = null,
        SceneObject? parent = null,
        Action<SceneObject>? beforeActivation = null
    )
    {
        var world = World.Current;
        parent = parent.OrNull();
        var obj = CreateDetached(world);
        if (parent is null)
            world.Scenes.DefaultScene.Add(obj);
        else
            parent.InsertChild(obj, parent.ChildCount);
        if (position is { } worldPosition)
            obj.Position = worldPosition;
        if (rotation is { } worldRotation)
            obj.Rotation = worldRotation;
        beforeActivation?.Invoke(obj);
        if (obj.IsSelfActive && (parent is null || parent.IsActive))
            Activation.Activate(obj);
        return obj;
    }

    public T Create<T>(Vector3? position = null, Quaternion? rotation = null, SceneObject? parent = null)
        where T : Component =>
        Create(position, rotation, parent).GetInChildren<T>(includeInactive: true)
        ?? throw new InvalidOperationException($"template {Name} has no {typeof(T).Name}");

    /// <summary>Creates the objects in no scene; their hooks do not run.</summary>
    internal SceneObject CreateDetached(World world)
    {
        var instantiator = new Instantiator();
        var obj = instantiator.Instantiate(Definition, world);
        instantiator.Populate();
        return obj;
    }

    public override string ToString() => Name;
}
