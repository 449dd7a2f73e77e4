/*
 * Turns the attributes and child elements of components and records into members paired with value
 * factories. Names, texts and required members are checked while reading, so that mistakes are
 * reported with their location; the factories run later, when objects are populated. Read merges
 * the pairs into a component's definition, while ReadFile runs its factory at once and returns the
 * finished, validated record. ReadMembers and ReadItem call each other by way of ReadChild, which
 * is how records and lists nest.
 */
namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Runtime;

/// <summary>Reads the members of components, and of the records and lists inside them.</summary>
internal sealed class MemberReader(ContentTypeRegistry types)
{
    public void Read(DefinitionReader file, ComponentDefinition definition, XElement element)
    {
        var table = types.GetMembers(definition.Type);
        foreach (var member in ReadMembers(file, definition.Type, element))
        {
            // A value from this element replaces the one already in the definition, such as one
            // copied from a template. Delegates are exempt, so the handlers of the template and of
            // this file are both added.
            definition.Members.RemoveAll(existing =>
                existing.Member.Name == member.Member.Name && !typeof(Delegate).IsAssignableFrom(member.Member.Type)
            );
            definition.Members.Add(member);
        }
        // Checked after merging, so a required member that the definition already holds needn't be
        // repeated in this element.
        foreach (string required in table.Required)
            if (!definition.Members.Exists(member => member.Member.Name == required))
                throw file.Error(element, $"{definition.Type.Name} needs '{ToCamelCase(required)}'");
    }

    private List<MemberDefinition> ReadMembers(DefinitionReader file, Type type, XElement element)
    {
        var found = new List<MemberDefinition>();
        // This attribute asks for a further component of the same class and isn't a member.
        foreach (var attribute in element.Attributes())
            if (attribute.Name.LocalName != "another")
                found.Add(ReadAttribute(file, Find(file, type, attribute, attribute.Name.LocalName), attribute));
        foreach (var child in element.Elements())
            found.Add(ReadChild(file, Find(file, type, child, child.Name.LocalName), child));
        return found;
    }

    private ContentMember Find(DefinitionReader file, Type type, XObject node, string name)
    {
        var table = types.GetMembers(type);
        return table.Find(name)
            ?? throw file.Error(
                node,
                $"{type.Name} has no '{name}', expected one of "
                    + string.Join(", ", table.Names.Select(ToCamelCase).Order(StringComparer.Ordinal))
            );
    }

    private static MemberDefinition ReadAttribute(DefinitionReader file, ContentMember member, XAttribute attribute)
    {
        string text = attribute.Value;
        if (ReferenceReader.IsReference(member.Type))
            return new MemberDefinition(member, ReferenceReader.Read(file, member, attribute));
        if (!ContentValues.TryRead(member.Type, text, out object? value, out string expected))
            throw file.Error(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected {expected}");
        // A missing asset, alone or in a list, isn't fatal: the error is built for its message and
        // location but logged instead of thrown.
        if (
            value is IOptionalAsset { IsMissing: true }
            || (value is IEnumerable<IOptionalAsset> assets && assets.Any(static asset => asset.IsMissing))
        )
            Log.Warning(
                file.Error(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected {expected}").Message
            );
        // each instance needs its own list; other values are immutable
        if (value is not System.Collections.IList list || ContentValues.GetItemType(member.Type) is not { } item)
            return new MemberDefinition(member, _ => value);
        // The items are parsed once and kept in an array, from which the factory builds a new list
        // at each call.
        object?[] items = [.. list];
        return new MemberDefinition(member, _ => ContentValues.CreateList(member.Type, item, items));
    }

    /// <summary>Reads a child element of a component: a list with one element per item, or a nested record.</summary>
    private MemberDefinition ReadChild(DefinitionReader file, ContentMember member, XElement element)
    {
        if (ContentValues.GetItemType(member.Type) is { } item)
        {
            // ToList parses the items now, so an invalid one is reported while reading. The
            // results are factories, run again for each new list, so nested records aren't shared
            // between lists either.
            var items = element.Elements().Select(child => ReadItem(file, item, child)).ToList();
            return new MemberDefinition(
                member,
                instantiator =>
                    ContentValues.CreateList(member.Type, item, items.ConvertAll(create => create(instantiator)))
            );
        }
        return new MemberDefinition(member, ReadItem(file, member.Type, element));
    }

    /// <summary>Reads a whole file as one record.</summary>
    public object ReadFile(DefinitionReader file, Type type, XElement root)
    {
        // Keys are compared by reference, because two records with equal contents must still lead
        // to their own elements.
        var elements = new Dictionary<object, XElement>(ReferenceEqualityComparer.Instance);
        // a record is never null
        object record = ReadItem(file, type, root)(new Instantiator { SourceElements = elements })!;
        // The pattern matches only a non-null result. The part has to be a record built from an
        // element with attributes or children, as ReadItem registers just those and the lookup
        // throws for others.
        if (record is IValidatable { } validatable && validatable.FindError() is var (part, message))
            throw file.Error(elements[part], message);
        return record;
    }

    private Func<Instantiator, object?> ReadItem(DefinitionReader file, Type type, XElement element)
    {
        // An element with neither attributes nor child elements is a plain value, parsed from its
        // text. Otherwise the attributes and child elements are the members of a record, and text
        // directly inside is ignored.
        if (!element.HasAttributes && !element.HasElements)
        {
            if (!ContentValues.TryRead(type, element.Value, out object? value, out string expected))
                throw file.Error(element, $"{element.Name.LocalName} is \"{element.Value}\", expected {expected}");
            return _ => value;
        }
        var members = ReadMembers(file, type, element);
        foreach (string required in types.GetMembers(type).Required)
            if (!members.Exists(member => member.Member.Name == required))
                throw file.Error(element, $"{element.Name.LocalName} needs '{ToCamelCase(required)}'");
        return instantiator =>
        {
            object record = Activator.CreateInstance(type)!; // records in content have a constructor without parameters
            foreach (var member in members)
                member.Member.Set(record, member.CreateValue(instantiator));
            instantiator.SourceElements?.Add(record, element);
            return record;
        };
    }

    private static string ToCamelCase(string name) => char.ToLowerInvariant(name[0]) + name[1..];
}
