namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>An object tree in a file of its own, of which any number of copies can be made.</summary>
public sealed class Template
{
    internal Template(string name) => Name = name;

    public string Name { get; }
    internal ObjectPlan Plan { get; set; }

    /// <summary>False while its file is being read: until then it can be named, but not copied.</summary>
    internal bool IsRead => Plan is not null;

    /// <summary>
    /// Makes a copy. Unless the template is stored inactive, all its created and enabled hooks have run on return.
    /// </summary>
    /// <param name="prepare">Told of the copy before any of its hooks runs.</param>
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
