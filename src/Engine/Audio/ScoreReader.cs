/*
 * Builds a Score from XML, with one ScorePart for each child of the root element. The constructor
 * first reads the patch file, if it exists, through the same ReadPart and keeps the results by
 * element name, so that parts can refer to them. AttributeReader fills the objects, and unknown
 * attributes or unreadable values end as a ContentException.
 */
namespace Marchwyn.Engine.Audio;

using System.Xml.Linq;
using Marchwyn.Engine.Audio.Synthesis;
using Marchwyn.Engine.Content;

/// <summary>Reads sounds and instruments from content files.</summary>
internal sealed class ScoreReader
{
    private static readonly MemberTable ScoreMembers = new(typeof(Score));
    private static readonly MemberTable PartMembers = new(typeof(ScorePart));
    private static readonly MemberTable LayerMembers = new(typeof(SoundLayer));

    private readonly Dictionary<string, ScorePart> patches = [];

    public ScoreReader(string patchFile)
    {
        if (!File.Exists(patchFile))
            return;
        // Each patch is stored before the next is read, so a patch can build on one above it but
        // not on one below.
        foreach (var patch in XmlFile.Load(patchFile).Elements())
            patches[patch.Name.LocalName] = ReadPart(patchFile, patch);
    }

    public Score Read(string file)
    {
        var root = XmlFile.Load(file);
        var score = new Score();
        AttributeReader.Populate(file, root, (score, ScoreMembers));
        foreach (var element in root.Elements())
            score.Parts.Add(ReadPart(file, element));
        if (score.Parts.Count == 0 || (score.Loops && score.Beats == 0))
            throw ContentException.At(file, root, "a sound needs a part, and beats when it loops");
        return score;
    }

    // A part uses a patch or defines its own instrument: one layer in its attributes, or several as child elements.
    // The part's own attributes apply to all its layers.
    private ScorePart ReadPart(string file, XElement element)
    {
        var part = new ScorePart();
        // The new layer is thrown away: it only keeps layer attributes from being rejected as
        // unknown. They are applied to the real layers below.
        AttributeReader.Populate(file, element, (part, PartMembers), (new SoundLayer(), LayerMembers));
        Validate(file, element, () => Note.Parse(part.Notes, out _));
        IEnumerable<SoundLayer> layers = [new SoundLayer()];
        if (part.Patch != null && !patches.TryGetValue(part.Patch, out var patch))
            throw ContentException.At(
                file,
                element,
                $"there is no patch {part.Patch}, expected one of {string.Join(", ", patches.Keys)}"
            );
        else if (part.Patch != null)
            layers = patches[part.Patch].Layers;

        // Pairs each base layer with each child element, or with null if there are none: a patch
        // of 2 layers and 3 child elements give 6 layers.
        part.Layers =
        [
            .. layers.SelectMany(
                layer => element.Elements().DefaultIfEmpty(),
                (layer, layerElement) =>
                {
                    // The copy leaves the patch's own layer unchanged for other parts. The part's
                    // attributes are set first and the child element's second, so the child wins.
                    var copy = layer with { };
                    AttributeReader.Populate(file, element, (new ScorePart(), PartMembers), (copy, LayerMembers));
                    if (layerElement != null)
                        AttributeReader.Populate(file, layerElement, (copy, LayerMembers));
                    Validate(file, layerElement ?? element, () => Phoneme.Schedule(copy.Say, 1));
                    return copy;
                }
            ),
        ];
        return part;
    }

    /// <summary>
    /// Runs a parser only for its FormatException, which becomes a ContentException at the element.
    /// </summary>
    private static void Validate(string file, XElement element, Action parse)
    {
        try
        {
            parse();
        }
        catch (FormatException exception)
        {
            throw ContentException.At(file, element, exception.Message);
        }
    }
}
