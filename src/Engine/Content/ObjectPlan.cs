namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>An object as a content file describes it, validated and ready to be instantiated.</summary>
internal sealed class ObjectPlan(PlanReader file)
{
    /// <summary>The file that names the object.</summary>
    public PlanReader File { get; set; } = file;

    /// <summary>For a template instance: each template's file and the object's name in it, outermost first.</summary>
    public List<(PlanReader File, string Name)> CopiedFrom { get; } = [];

    public string Name { get; set; } = "object";
    public string Tag { get; set; } = "";
    public Layer Layer { get; set; }
    public bool IsActive { get; set; } = true;
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;
    public bool IsSmooth { get; set; }
    public List<ComponentPlan> Components { get; } = [];
    public List<ObjectPlan> Children { get; } = [];

    /// <summary>A deep copy, which a file can override without changing the template.</summary>
    public ObjectPlan Copy()
    {
        var copy = new ObjectPlan(File)
        {
            Name = Name,
            Tag = Tag,
            Layer = Layer,
            IsActive = IsActive,
            Position = Position,
            Rotation = Rotation,
            Scale = Scale,
            IsSmooth = IsSmooth,
        };
        copy.CopiedFrom.AddRange(CopiedFrom);
        copy.Components.AddRange(Components.Select(static component => component.Copy()));
        copy.Children.AddRange(Children.Select(static child => child.Copy()));
        return copy;
    }
}
