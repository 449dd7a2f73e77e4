namespace Marchwyn.Engine.Content;

using System.Xml.Linq;
using Marchwyn.Engine.Runtime;

/// <summary>Reads the members of components, and of the records and lists inside them.</summary>
internal sealed class MemberReader(ComponentTypes types)
{
    public void Read(PlanReader file, ComponentPlan plan, XElement element)
    {
        var table = types.MembersOf(plan.Type);
        foreach (var member in ReadMembers(file, plan.Type, element))
        {
            plan.Members.RemoveAll(known =>
                known.Member.Name == member.Member.Name && !typeof(Delegate).IsAssignableFrom(member.Member.Type)
            );
            plan.Members.Add(member);
        }
        foreach (string required in table.Required)
            if (!plan.Members.Exists(member => member.Member.Name == required))
                throw file.Fault(element, $"{plan.Type.Name} needs '{Lower(required)}'");
    }

    private List<MemberPlan> ReadMembers(PlanReader file, Type type, XElement element)
    {
        var found = new List<MemberPlan>();
        foreach (var attribute in element.Attributes())
            if (attribute.Name.LocalName != "another")
                found.Add(ReadAttribute(file, Find(file, type, attribute, attribute.Name.LocalName), attribute));
        foreach (var child in element.Elements())
            found.Add(ReadChild(file, Find(file, type, child, child.Name.LocalName), child));
        return found;
    }

    private Member Find(PlanReader file, Type type, XObject place, string name)
    {
        var table = types.MembersOf(type);
        return table.Find(name)
            ?? throw file.Fault(
                place,
                $"{type.Name} has no '{name}', expected one of {string.Join(", ", table.Names.Select(Lower).Order(StringComparer.Ordinal))}"
            );
    }

    private static MemberPlan ReadAttribute(PlanReader file, Member member, XAttribute attribute)
    {
        string text = attribute.Value;
        if (References.IsReference(member.Type))
            return new MemberPlan(member, References.Read(file, member, attribute));
        if (!ContentValues.TryRead(member.Type, text, out object? value, out string expected))
            throw file.Fault(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected {expected}");
        if (
            value is IMayBeMissing { IsMissing: true }
            || (value is IEnumerable<IMayBeMissing> several && several.Any(static one => one.IsMissing))
        )
            Log.Warning(
                file.Fault(attribute, $"{attribute.Name.LocalName} is \"{text}\", expected {expected}").Message
            );
        // each instance needs its own list; other values are immutable
        return value is System.Collections.IList
            ? new MemberPlan(
                member,
                _ => ContentValues.TryRead(member.Type, text, out object? own, out string _) ? own : null
            )
            : new MemberPlan(member, _ => value);
    }

    /// <summary>Reads a child element of a component: a list with one element per item, or a nested record.</summary>
    private MemberPlan ReadChild(PlanReader file, Member member, XElement element)
    {
        if (ContentValues.ItemType(member.Type) is { } item)
        {
            var items = element.Elements().Select(child => ReadItem(file, item, child)).ToList();
            return new MemberPlan(
                member,
                making => ContentValues.MakeList(member.Type, item, items.ConvertAll(make => make(making)))
            );
        }
        return new MemberPlan(member, ReadItem(file, member.Type, element));
    }

    /// <summary>Reads a whole file as one record.</summary>
    public object ReadFile(PlanReader file, Type type, XElement root)
    {
        var places = new Dictionary<object, XElement>(ReferenceEqualityComparer.Instance);
        object record = ReadItem(file, type, root)(new Making { Places = places })!; // a record is never null
        if (record is IChecked { } whole && whole.FindMistake() is var (part, what))
            throw file.Fault(places[part], what);
        return record;
    }

    private Func<Making, object?> ReadItem(PlanReader file, Type type, XElement element)
    {
        if (!element.HasAttributes && !element.HasElements)
        {
            if (!ContentValues.TryRead(type, element.Value, out object? value, out string expected))
                throw file.Fault(element, $"{element.Name.LocalName} is \"{element.Value}\", expected {expected}");
            return _ => value;
        }
        var members = ReadMembers(file, type, element);
        foreach (string required in types.MembersOf(type).Required)
            if (!members.Exists(member => member.Member.Name == required))
                throw file.Fault(element, $"{element.Name.LocalName} needs '{Lower(required)}'");
        return making =>
        {
            object record = Activator.CreateInstance(type)!; // records in content have a constructor without parameters
            foreach (var member in members)
                member.Member.Set(record, member.Value(making));
            making.Places?.Add(record, element);
            return record;
        };
    }

    private static string Lower(string name) => char.ToLowerInvariant(name[0]) + name[1..];
}
