namespace Marchwyn.Engine;

/// <summary>The making of one file's objects: all stand before any value points to them, and before any hook runs.</summary>
internal sealed class Making
{
    private readonly Dictionary<string, SceneObject> named = [];
    private readonly List<(Component Component, ComponentPlan Plan)> unfilled = [];

    public SceneObject Make(ObjectPlan plan, World world, SceneObject? parent = null)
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
        named.TryAdd(plan.Name, thing);
        parent?.Adopt(thing, parent.ChildCount);
        foreach (var component in plan.Components)
        {
            var made = (Component)Activator.CreateInstance(component.Type)!; // component types have such a constructor
            thing.AttachQuietly(made);
            unfilled.Add((made, component));
        }
        Rect.Complete(thing);
        foreach (var child in plan.Children)
            Make(child, world, thing);
        return thing;
    }

    /// <summary>Sets what the file says, now that every object that it may point to is there.</summary>
    public void Fill()
    {
        foreach (var (component, plan) in unfilled)
            foreach (var member in plan.Members)
                member.Member.Set(component, member.Value(this));
        unfilled.Clear();
    }

    public SceneObject? Find(string name) => named.GetValueOrDefault(name);
}
