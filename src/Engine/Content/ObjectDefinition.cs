namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>An object as a content file describes it, validated and ready to be instantiated.</summary>
internal sealed class ObjectDefinition(DefinitionReader file)
{
    /// <summary>The file that names the object.</summary>
    public DefinitionReader File { get; set; } = file;

    /// <summary>For a template instance: each template's file and the object's name in it, outermost first.</summary>
    public List<(DefinitionReader File, string Name)> CopiedFrom { get; } = [];

    public string Name { get; set; } = "object";
    public string Tag { get; set; } = "";
    public Layer Layer { get; set; }
    public bool IsActive { get; set; } = true;
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;
    public bool IsInterpolated { get; set; }
    public List<ComponentDefinition> Components { get; } = [];
    public List<ObjectDefinition> Children { get; } = [];

    public IEnumerable<ObjectDefinition> FindDescendants(string name) =>
        Children.SelectMany(child => child.FindDescendants(name).Concat(child.Name == name ? [child] : []));

    /// <summary>A deep copy, which a file can override without changing the template.</summary>
    public ObjectDefinition Copy()
    {
        var copy = new ObjectDefinition(File)
        {
            Name = Name,
            Tag = Tag,
            Layer = Layer,
            IsActive = IsActive,
            Position = Position,
            Rotation = Rotation,
            Scale = Scale,
            IsInterpolated = IsInterpolated,
        };
        copy.CopiedFrom.AddRange(CopiedFrom);
        copy.Components.AddRange(Components.Select(static component => component.Copy()));
        copy.Children.AddRange(Children.Select(static child => child.Copy()));
        return copy;
    }
}
