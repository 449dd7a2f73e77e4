/*
 * Turns the XML of one scene or template file into object plans. ReadObject starts from a blank
 * plan or a copy of a template, and ReadInto then applies the element's attributes, components and
 * children, recursing into children that the template already has. Along the way the reader
 * collects the objects by name and the references reported through Mention. CheckMentioned
 * compares the two at the end, so it has to run after the last object is read. Both collections
 * last as long as the reader and are not cleared.
 */
namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Objects;

/// <summary>
/// Reads scenes and templates. An element is an object or a component class, an attribute a public member. Anything
/// invalid throws a <see cref="ContentException"/> with its location.
/// </summary>
internal sealed class PlanReader(ContentLibrary library, string file)
{
    /// <summary>
    /// Holds the objects copied from templates too, so that references in this file can name them.
    /// Several objects may share a name.
    /// </summary>
    private readonly Dictionary<string, List<ObjectPlan>> named = [];
    /// <summary>
    /// References wait here until the file is read, since one may name an object further down.
    /// </summary>
    private readonly List<(XAttribute Attribute, Reference Reference)> mentioned = [];
    private readonly MemberReader members = new(library.Types);

    public ObjectPlan ReadTemplate(XElement root)
    {
        if (root.Name.LocalName != "template" || root.Elements().ToList() is not [var only])
            throw Fault(
                root,
                $"a <template> with one <object> was expected, not a <{root.Name.LocalName}> with {root.Elements().Count()}"
            );
        var plan = ReadObject(only);
        CheckMentioned();
        return plan;
    }

    public IReadOnlyList<ObjectPlan> ReadScene(XElement root)
    {
        if (root.Name.LocalName is not ("scene" or "arena"))
            throw Fault(root, $"a <scene> or an <arena> was expected, not <{root.Name.LocalName}>");
        // ToList matters: a lazy query would let CheckMentioned run before any object was read,
        // with both collections still empty.
        var plans = root.Elements().Select(ReadObject).ToList();
        CheckMentioned();
        return plans;
    }

    internal ContentException Fault(XObject place, string what) => ContentException.At($"content/{file}", place, what);

    /// <summary>The error for a reference whose target lacks the child, component or method.</summary>
    internal ContentException Lacks(XAttribute place, string name, string wanted) =>
        Fault(place, $"{place.Name.LocalName} is \"{place.Value}\", but {name} has no {wanted}");

    /// <summary>Records a reference, to be validated once all objects of the file are known.</summary>
    internal void Mention(XAttribute place, Reference reference) => mentioned.Add((place, reference));

    private ObjectPlan ReadObject(XElement element)
    {
        if (element.Name.LocalName != "object")
            throw Fault(element, $"<object> was expected, not <{element.Name.LocalName}>");
        var plan = element.Attribute("template") is { } template ? CopyTemplate(template) : new ObjectPlan(this);
        ReadInto(plan, element);
        return plan;
    }

    private void ReadInto(ObjectPlan plan, XElement element)
    {
        foreach (var attribute in element.Attributes())
            ReadAttribute(plan, attribute);
        // The name is final only after the attributes are read. A copy was already listed under
        // its template's name, so one renamed from 'guard' to 'boss' can be found as either.
        AddName(plan);
        // Only children present before this element is read can be overridden. If a template
        // brings two children, neither named 'lamp', a first 'lamp' element adds a third child and
        // a second one adds a fourth.
        int copied = plan.Children.Count;
        var read = new HashSet<ComponentPlan>();
        foreach (var child in element.Elements())
            if (child.Name.LocalName != "object")
                ReadComponent(plan, child, read);
            else if (FindCopied(plan, copied, child) is { } known)
                ReadInto(known, child);
            else
                plan.Children.Add(ReadObject(child));
    }

    /// <summary>Finds the template's child that this element overrides, if any.</summary>
    private static ObjectPlan? FindCopied(ObjectPlan plan, int copied, XElement child) =>
        child.Attribute("template") is null && child.Attribute("name") is { } name
            ? plan.Children.Take(copied).FirstOrDefault(known => known.Name == name.Value)
            : null;

    private ObjectPlan CopyTemplate(XAttribute name)
    {
        var template =
            library.FindTemplate(name.Value)
            ?? throw Fault(
                name,
                $"there is no template '{name.Value}', expected a name such as {Spelling.Closest(name.Value, library.TemplateNames)}"
            );
        // A template that isn't finished at this point is one whose reading led back to itself,
        // directly or through others.
        if (!template.IsRead)
            throw Fault(name, $"template '{name.Value}' contains itself");
        var plan = template.Plan.Copy();
        // Must come before File changes, because it records the template's file and name. If a
        // scene uses template A, whose object itself comes from template B, the copy already holds
        // B's entry and A's goes in front of it, which keeps the outermost first.
        plan.CopiedFrom.Insert(0, (plan.File, plan.Name));
        // Just the top object moves to this file. Its children keep the file they had, so their
        // names still resolve in the template's scope.
        plan.File = this;
        AddNames(plan);
        return plan;
    }

    private void AddNames(ObjectPlan plan)
    {
        AddName(plan);
        plan.Children.ForEach(AddNames);
    }

    private void AddName(ObjectPlan plan)
    {
        if (!named.TryGetValue(plan.Name, out var plans))
            named[plan.Name] = plans = [];
        plans.Add(plan);
    }

    private void ReadAttribute(ObjectPlan plan, XAttribute attribute)
    {
        switch (attribute.Name.LocalName)
        {
            // ReadObject has already used it to make the copy.
            case "template":
                break;
            case "name":
                plan.Name = attribute.Value;
                break;
            case "tag":
                plan.Tag = attribute.Value;
                break;
            case "layer":
                plan.Layer = Read<Layer>(attribute);
                break;
            case "active":
                plan.IsActive = Read<bool>(attribute);
                break;
            case "position":
                plan.Position = Read<System.Numerics.Vector3>(attribute);
                break;
            case "rotation":
                plan.Rotation = Read<System.Numerics.Quaternion>(attribute);
                break;
            case "scale":
                plan.Scale = ReadScale(attribute);
                break;
            case "smooth":
                plan.IsSmooth = Read<bool>(attribute);
                break;
            default:
                throw Fault(
                    attribute,
                    $"an object has no '{attribute.Name.LocalName}', expected name, tag, layer, active, "
                        + "position, rotation, scale, smooth or template"
                );
        }
    }

    /// <summary>
    /// Text without a space is one factor for the three axes: 2 gives (2, 2, 2).
    /// </summary>
    private System.Numerics.Vector3 ReadScale(XAttribute attribute) =>
        attribute.Value.Contains(' ') ? Read<System.Numerics.Vector3>(attribute) : new(Read<float>(attribute));

    private T Read<T>(XAttribute attribute)
    {
        if (!ContentValues.TryRead(typeof(T), attribute.Value, out object? value, out string expected))
            throw Fault(attribute, $"{attribute.Name.LocalName} is \"{attribute.Value}\", expected {expected}");
        return (T)value!; // not null after a successful parse
    }

    private void ReadComponent(ObjectPlan plan, XElement element, HashSet<ComponentPlan> read)
    {
        string name = element.Name.LocalName;
        var type =
            library.Types.Find(name)
            ?? throw Fault(
                element,
                $"there is no component '{name}', expected a name such as {Spelling.Closest(name, library.Types.Names)}"
            );
        // a component that the template already has is overridden, not duplicated
        var component = plan.Components.Find(known => known.Type == type);
        // If the template has one Light, the first Light element overrides it, and a second is an
        // error unless it is marked 'another', which adds a new component. Types are compared
        // exactly, so a derived class counts as a different component.
        if (component is null || element.Attribute("another") is not null)
            plan.Components.Add(component = new ComponentPlan(type));
        else if (read.Contains(component))
            throw Fault(element, $"{name} appears twice, expected another=\"true\" where two are meant");
        read.Add(component);
        members.Read(this, component, element);
    }

    private void CheckMentioned()
    {
        foreach (var (place, reference) in mentioned)
        {
            // Just the first part of the way is looked up by name. References are checked in the
            // order they were recorded, and the first that fails ends the reading.
            string name = reference.Way[0];
            if (!named.TryGetValue(name, out var plans))
                throw Fault(
                    place,
                    $"#{name} is not in this file, expected a name such as {Spelling.Closest(name, named.Keys)}"
                );
            if (!reference.MayBeOneOf(plans))
                throw Lacks(place, name, reference.Wanted);
        }
    }
}
