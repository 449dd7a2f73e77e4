/*
 * Turns the XML of one content file into object definitions. ReadTemplate and ReadScene go through
 * the objects recursively: ReadObject starts from an empty definition or a copy of a template, and
 * ReadInto lays the element's attributes, components and children over it. Along the way, object
 * names are indexed and references collected. ValidateReferences must come last, since a reference
 * may point to an object further down the file. The index and the references belong to one file,
 * so each file needs its own reader.
 */
namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Objects;

/// <summary>
/// Reads scenes and templates. An element is an object or a component class, an attribute a public member. Anything
/// invalid throws a <see cref="ContentException"/> with its location.
/// </summary>
internal sealed class DefinitionReader(ContentLibrary library, string file)
{
    /// <summary>
    /// Names needn't be unique, so each one maps to a list of the objects that bear it.
    /// </summary>
    private readonly Dictionary<string, List<ObjectDefinition>> definitionsByName = [];
    /// <summary>
    /// The attribute is kept so that a later error can still give its line.
    /// </summary>
    private readonly List<(XAttribute Attribute, ObjectReference Reference)> references = [];
    private readonly MemberReader members = new(library.Types);

    public ObjectDefinition ReadTemplate(XElement root)
    {
        // The root must hold exactly one element; ReadObject then checks that it is an object.
        if (root.Name.LocalName != "template" || root.Elements().ToList() is not [var only])
            throw Error(
                root,
                "a <template> with one <object> was expected, "
                    + $"not a <{root.Name.LocalName}> with {root.Elements().Count()}"
            );
        var definition = ReadObject(only);
        ValidateReferences();
        return definition;
    }

    public IReadOnlyList<ObjectDefinition> ReadScene(XElement root)
    {
        if (root.Name.LocalName is not ("scene" or "arena"))
            throw Error(root, $"a <scene> or an <arena> was expected, not <{root.Name.LocalName}>");
        // ToList reads the objects right away. With a lazy sequence, the validation below would
        // run before any name or reference was recorded.
        var definitions = root.Elements().Select(ReadObject).ToList();
        ValidateReferences();
        return definitions;
    }

    internal ContentException Error(XObject node, string message) =>
        ContentException.At($"content/{file}", node, message);

    /// <summary>The error for a reference whose target lacks the child, component or method.</summary>
    internal ContentException MissingTargetError(XAttribute node, string name, string expected) =>
        Error(node, $"{node.Name.LocalName} is \"{node.Value}\", but {name} has no {expected}");

    /// <summary>Records a reference, to be validated once all objects of the file are known.</summary>
    internal void AddReference(XAttribute node, ObjectReference reference) => references.Add((node, reference));

    private ObjectDefinition ReadObject(XElement element)
    {
        if (element.Name.LocalName != "object")
            throw Error(element, $"<object> was expected, not <{element.Name.LocalName}>");
        // The template is applied before the other attributes, whatever their order in the
        // element, so that the element's own values override the copied ones.
        var definition = element.Attribute("template") is { } template
            ? CopyTemplate(template)
            : new ObjectDefinition(this);
        ReadInto(definition, element);
        return definition;
    }

    private void ReadInto(ObjectDefinition definition, XElement element)
    {
        foreach (var attribute in element.Attributes())
            ReadAttribute(definition, attribute);
        // This has to follow the attributes, as one of them may set the name. CopyTemplate has
        // already indexed a copy, so a renamed copy can be found by its old name too.
        AddName(definition);
        // Counted before any child is added, so that only the template's children can be
        // overridden. If the template has two children and the element adds two new ones named
        // Lamp, they become the third and fourth: the second Lamp is compared only with the first
        // two children.
        int templateChildCount = definition.Children.Count;
        // These records compare by value, but their member lists compare by reference. So two
        // components of the same type stay distinct in this set, and filling the list later
        // doesn't change the hash.
        var seen = new HashSet<ComponentDefinition>();
        foreach (var child in element.Elements())
            if (child.Name.LocalName != "object")
                ReadComponent(definition, child, seen);
            else if (FindTemplateChild(definition, templateChildCount, child) is { } existing)
                ReadInto(existing, child);
            else
                definition.Children.Add(ReadObject(child));
    }

    /// <summary>Finds the template's child that this element overrides, if any.</summary>
    private static ObjectDefinition? FindTemplateChild(
        ObjectDefinition definition,
        int templateChildCount,
        XElement child
    ) =>
        child.Attribute("template") is null && child.Attribute("name") is { } name
            ? definition.Children.Take(templateChildCount).FirstOrDefault(existing => existing.Name == name.Value)
            : null;

    private ObjectDefinition CopyTemplate(XAttribute name)
    {
        var template =
            library.FindTemplate(name.Value)
            ?? throw Error(
                name,
                $"there is no template '{name.Value}', {NameSuggestions.Expected(name.Value, library.TemplateNames)}"
            );
        // A template that isn't loaded is still being read further up the call stack, so this
        // element lies inside it, directly or through other templates.
        if (!template.IsLoaded)
            throw Error(name, $"template '{name.Value}' contains itself");
        // The library hands out the same template to all users, so the overrides must go into a
        // copy.
        var definition = template.Definition.Copy();
        // Must come before File is replaced and before the element's attributes are read, so that
        // it records the file and name the copy came with. The latest source goes to the front.
        definition.CopiedFrom.Insert(0, (definition.File, definition.Name));
        definition.File = this;
        AddNames(definition);
        return definition;
    }

    /// <summary>
    /// Indexes the whole copied tree, so that references in this file can point to objects inside
    /// it.
    /// </summary>
    private void AddNames(ObjectDefinition definition)
    {
        AddName(definition);
        definition.Children.ForEach(AddNames);
    }

    private void AddName(ObjectDefinition definition)
    {
        if (!definitionsByName.TryGetValue(definition.Name, out var definitions))
            definitionsByName[definition.Name] = definitions = [];
        definitions.Add(definition);
    }

    private void ReadAttribute(ObjectDefinition definition, XAttribute attribute)
    {
        switch (attribute.Name.LocalName)
        {
            // ReadObject has already dealt with this one; without the case it would be reported as
            // unknown.
            case "template":
                break;
            case "name":
                definition.Name = attribute.Value;
                break;
            case "tag":
                definition.Tag = attribute.Value;
                break;
            case "layer":
                definition.Layer = Read<Layer>(attribute);
                break;
            case "active":
                definition.IsActive = Read<bool>(attribute);
                break;
            case "position":
                definition.Position = Read<System.Numerics.Vector3>(attribute);
                break;
            case "rotation":
                definition.Rotation = Read<System.Numerics.Quaternion>(attribute);
                break;
            case "scale":
                definition.Scale = ReadScale(attribute);
                break;
            case "smooth":
                definition.IsInterpolated = Read<bool>(attribute);
                break;
            default:
                throw Error(
                    attribute,
                    $"an object has no '{attribute.Name.LocalName}', expected name, tag, layer, active, "
                        + "position, rotation, scale, smooth or template"
                );
        }
    }

    /// <summary>
    /// A single number applies to all axes: "2" gives (2, 2, 2), while "1 2 1" is read axis by
    /// axis.
    /// </summary>
    private System.Numerics.Vector3 ReadScale(XAttribute attribute) =>
        attribute.Value.Contains(' ') ? Read<System.Numerics.Vector3>(attribute) : new(Read<float>(attribute));

    private T Read<T>(XAttribute attribute)
    {
        if (!ContentValues.TryRead(typeof(T), attribute.Value, out object? value, out string expected))
            throw Error(attribute, $"{attribute.Name.LocalName} is \"{attribute.Value}\", expected {expected}");
        return (T)value!; // not null after a successful parse
    }

    private void ReadComponent(ObjectDefinition definition, XElement element, HashSet<ComponentDefinition> seen)
    {
        string name = element.Name.LocalName;
        var type =
            library.Types.Find(name)
            ?? throw Error(
                element,
                $"there is no component '{name}', {NameSuggestions.Expected(name, library.Types.Names)}"
            );
        // a component that the template already has is overridden, not duplicated
        var component = definition.Components.Find(existing => existing.Type == type);
        // Say the template has one Light. A first Light element changes it, a second one is an
        // error, and one with the "another" attribute adds a further Light. The presence of that
        // attribute decides, not its value.
        if (component is null || element.Attribute("another") is not null)
            definition.Components.Add(component = new ComponentDefinition(type));
        else if (seen.Contains(component))
            throw Error(element, $"{name} appears twice, expected another=\"true\" where two are meant");
        // Covers new and overridden components alike, so a repeated element is noticed in both
        // cases.
        seen.Add(component);
        members.Read(this, component, element);
    }

    private void ValidateReferences()
    {
        foreach (var (node, reference) in references)
        {
            // Only the first step of a path is looked up in the whole file; later steps are sought
            // below the objects found so far.
            string name = reference.Path[0];
            if (!definitionsByName.TryGetValue(name, out var definitions))
                throw Error(
                    node,
                    $"#{name} is not in this file, {NameSuggestions.Expected(name, definitionsByName.Keys)}"
                );
            foreach (string inner in reference.Path.Skip(1))
            {
                // Several objects may share the outer name, so the step is followed from all of
                // them, and it fails only if none has such a descendant. The result is a new list,
                // which leaves the index unchanged.
                definitions = [.. definitions.SelectMany(outer => outer.FindDescendants(inner))];
                if (definitions.Count == 0)
                    throw MissingTargetError(node, name, $"{inner} below it");
                // An error then names the last step that was found: for the path Door, Handle,
                // Screw without a Screw, it says that Handle lacks it.
                name = inner;
            }
            if (!reference.CanResolveTo(definitions))
                throw MissingTargetError(node, name, reference.ExpectedTarget);
        }
    }
}
