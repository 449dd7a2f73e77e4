namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Layout;

/// <summary>
/// Instantiates the objects of one file. All of them are created before references are resolved, and before any hook
/// runs.
/// </summary>
internal sealed class Instantiator
{
    private readonly NameScope rootScope = new(null, null);
    private readonly List<(Component Component, ComponentDefinition Definition, NameScope Scope)> unpopulated = [];
    private NameScope currentScope;

    public Instantiator() => currentScope = rootScope;

    /// <summary>The XML element of each record, for validation errors.</summary>
    public Dictionary<object, XElement>? SourceElements { get; init; }

    public SceneObject Instantiate(ObjectDefinition definition, World world) =>
        Instantiate(definition, world, null, rootScope);

    private SceneObject Instantiate(ObjectDefinition definition, World world, SceneObject? parent, NameScope scope)
    {
        var obj = new SceneObject(definition.Name, world)
        {
            Tag = definition.Tag,
            Layer = definition.Layer,
            LocalPosition = definition.Position,
            LocalRotation = definition.Rotation,
            LocalScale = definition.Scale,
        };
        obj.SetActiveWithoutHooks(definition.IsActive);
        obj.IsInterpolated = definition.IsInterpolated;
        scope = scope.FindScope(definition.File);
        scope.Add(definition.Name, obj);
        foreach (var (file, name) in definition.CopiedFrom)
        {
            scope = new NameScope(file, scope);
            scope.Add(name, obj);
        }
        parent?.InsertChild(obj, parent.ChildCount);
        foreach (var component in definition.Components)
        {
            // component types have such a constructor
            var created = (Component)Activator.CreateInstance(component.Type)!;
            obj.AttachWithoutHooks(created);
            unpopulated.Add((created, component, scope));
        }
        Rect.AddIfNeeded(obj);
        foreach (var child in definition.Children)
            Instantiate(child, world, obj, scope);
        return obj;
    }

    /// <summary>Assigns the members of all created components; call it once all objects exist.</summary>
    public void Populate()
    {
        foreach (var (component, definition, scope) in unpopulated)
        {
            currentScope = scope;
            foreach (var member in definition.Members)
                member.Member.Set(component, member.CreateValue(this));
        }
        unpopulated.Clear();
    }

    /// <summary>Resolves an object name of this file, in the scope of the component being populated.</summary>
    public SceneObject? Find(DefinitionReader file, string name) => currentScope.FindScope(file).Find(name);
}
