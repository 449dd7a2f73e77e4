/*
 * Rewrites a unit's XML in place, replacing its head and everything attached to it with scaled
 * copies of the portrait's visible parts. The unit's expression parts are rescued from the old
 * head and placed right after the face, so that existing poses still find them by id. New parts go
 * in before the old ones are deleted, because the old head marks their place in the draw order.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;

/// <summary>Gives a unit the head of a portrait, which is drawn like the soldier's, but 2.9 times as large.</summary>
internal static class PortraitHead
{
    private const string Head = "head";
    private const string Face = "face";
    private const string Scaling = "translate(35.862 17.862) scale(0.344828)";
    private static readonly string[] Bust = ["shoulders", "collar"];

    /// <summary>Parts of the unit that poses show on the face.</summary>
    private static readonly string[] Expressions = ["eyesShut", "mouth"];

    public static void Attach(XElement unit, XElement portrait)
    {
        // Ids must be unique and the unit needs a head, or the lookups throw.
        var parts = unit.Elements().Where(PuppetReader.IsPart).ToDictionary(GetId);
        var old = parts[Head];
        List<XElement> added = [];
        foreach (var part in portrait.Elements().Where(IsWorn))
        {
            // the rearmost part is the one that the poses turn, and carries the others
            added.Add(
                new XElement(
                    part.Name,
                    new XAttribute("id", added.Count == 0 ? Head : $"{Head}{added.Count}"),
                    old.Attribute("data-joint"),
                    added.Count == 0 ? old.Attribute("data-parent") : new XAttribute("data-parent", Head),
                    part.Attribute("data-outline"),
                    new XElement(part.Name, new XAttribute("transform", Scaling), part.Elements())
                )
            );
            if (GetId(part) == Face)
                added.AddRange(Expressions.Select(name => parts[name]));
        }
        // Detaching first makes the insertion below move these elements instead of cloning them.
        // They must also leave the dictionary: their new parent is the head's id, which there
        // still means the old head, so they would be deleted with it.
        foreach (string expression in Expressions)
        {
            parts[expression].Remove();
            parts[expression].SetAttributeValue("data-parent", Head);
            parts.Remove(expression);
        }
        old.AddBeforeSelf(added);
        foreach (var part in parts.Values.Where(IsOnOldHead).ToList())
            part.Remove();

        // Follows the parents upwards, so parts attached indirectly, such as a plume on a hat on
        // the head, go as well.
        bool IsOnOldHead(XElement part) =>
            part == old || part.Attribute("data-parent") is { } parent && IsOnOldHead(parts[parent.Value]);
    }

    private static string GetId(XElement part) => part.Attribute("id")?.Value ?? "";

    /// <summary>
    /// The mere presence of data-hidden excludes a part, whatever its value.
    /// </summary>
    private static bool IsWorn(XElement part) =>
        PuppetReader.IsPart(part) && part.Attribute("data-hidden") is null && !Bust.Contains(GetId(part));
}
