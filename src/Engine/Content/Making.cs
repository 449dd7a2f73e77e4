namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// Instantiates the objects of one file. All of them are created before references are resolved, and before any hook
/// runs.
/// </summary>
internal sealed class Making
{
    private readonly NameScope names = new(null, null);
    private readonly List<(Component Component, ComponentPlan Definition, NameScope Scope)> unfilled = [];
    private NameScope current;

    public Making() => current = names;

    /// <summary>The XML element of each record, for validation errors.</summary>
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

    /// <summary>Assigns the members of all created components; call it once all objects exist.</summary>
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

    /// <summary>Resolves an object name of this file, in the scope of the component being populated.</summary>
    public SceneObject? Find(PlanReader file, string name) => current.Of(file).Find(name);
}
