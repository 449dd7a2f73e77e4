namespace Marchwyn.Engine.Audio;

using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>Populates plain objects from the XML attributes of a content file.</summary>
internal static class AttributeReader
{
    /// <summary>Assigns each attribute to the first target that has a member of that name.</summary>
    public static void Populate(
        string file,
        XElement element,
        params ReadOnlySpan<(object Target, MemberTable Members)> targets
    )
    {
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            bool isKnown = false;
            foreach (var (target, members) in targets)
            {
                if (isKnown || members.Find(name) is not { } member)
                    continue;
                if (!ContentValues.TryRead(member.Type, attribute.Value, out object? value, out string expected))
                    throw ContentException.At(file, attribute, $"{name} is \"{attribute.Value}\", expected {expected}");
                member.Set(target, value);
                isKnown = true;
            }
            if (!isKnown)
                throw ContentException.At(file, attribute, $"{element.Name.LocalName} has no '{name}'");
        }
    }
}
