namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Layout;

/// <summary>The making of one file's objects: all stand before any value points to them, and before any hook runs.</summary>
internal sealed class Making
{
    private readonly NameScope names = new(null, null);
    private readonly List<(Component Component, ComponentPlan Plan, NameScope Names)> unfilled = [];
    private NameScope current;

    public Making() => current = names;

    /// <summary>Where each record stands in its file, for one that is yet to be checked.</summary>
    public Dictionary<object, XElement>? Places { get; init; }

    public SceneObject Make(ObjectPlan plan, World world) => Make(plan, world, null, names);

    private SceneObject Make(ObjectPlan plan, World world, SceneObject? parent, NameScope scope)
    {
        var thing = new SceneObject(plan.Name, world)
        {
            Tag = plan.Tag,
            Layer = plan.Layer,
            LocalPosition = plan.Position,
            LocalRotation = plan.Rotation,
            LocalScale = plan.Scale,
        };
        thing.PresetActive(plan.IsActive);
        thing.IsSmooth = plan.IsSmooth;
        scope = scope.Of(plan.File);
        scope.Add(plan.Name, thing);
        foreach (var (file, name) in plan.CopiedFrom)
        {
            scope = new NameScope(file, scope);
            scope.Add(name, thing);
        }
        parent?.Adopt(thing, parent.ChildCount);
        foreach (var component in plan.Components)
        {
            var made = (Component)Activator.CreateInstance(component.Type)!; // component types have such a constructor
            thing.AttachQuietly(made);
            unfilled.Add((made, component, scope));
        }
        Rect.Complete(thing);
        foreach (var child in plan.Children)
            Make(child, world, thing, scope);
        return thing;
    }

    /// <summary>Sets what the file says, now that every object that it may point to is there.</summary>
    public void Fill()
    {
        foreach (var (component, plan, scope) in unfilled)
        {
            current = scope;
            foreach (var member in plan.Members)
                member.Member.Set(component, member.Value(this));
        }
        unfilled.Clear();
    }

    /// <summary>The object that this file means by the name, seen from the component that is being filled.</summary>
    public SceneObject? Find(PlanReader file, string name) => current.Of(file).Find(name);
}
