namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>An object tree stored in its own file, which can be instantiated any number of times.</summary>
public sealed class Template
{
    internal Template(string name) => Name = name;

    public string Name { get; }
    internal ObjectPlan Plan { get; set; }

    /// <summary>False while its file is being read; until then it can be referenced, but not instantiated.</summary>
    internal bool IsRead => Plan is not null;

    /// <summary>
    /// Instantiates the template. Unless it is stored inactive, its created and enabled hooks have run on return.
    /// </summary>
    /// <param name="prepare">Called with the new object before any of its hooks run.</param>
    public SceneObject Create(
        Vector3? position = null,
        Quaternion? rotation = null,
        SceneObject? parent = null,
        Action<SceneObject>? prepare = null
    )
    {
        var world = World.Current;
        parent = parent.OrNull();
        var making = new Making();
        var thing = making.Make(Plan, world);
        making.Fill();
        if (parent is null)
            world.Scenes.ForNewObjects.Add(thing);
        else
            parent.Adopt(thing, parent.ChildCount);
        if (position is { } place)
            thing.Position = place;
        if (rotation is { } turn)
            thing.Rotation = turn;
        prepare?.Invoke(thing);
        if (thing.IsSelfActive && (parent is null || parent.IsActive))
            Activation.Activate(thing);
        return thing;
    }

    public T Create<T>(Vector3? position = null, Quaternion? rotation = null, SceneObject? parent = null)
        where T : Component =>
        Create(position, rotation, parent).GetInChildren<T>(inactiveToo: true)
        ?? throw new InvalidOperationException($"template {Name} has no {typeof(T).Name}");

    public override string ToString() => Name;
}
