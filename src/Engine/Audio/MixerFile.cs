/*
 * Walks the XML tree recursively and adds a mixer group for each element below the root element;
 * without the file, the mixer keeps the groups it has.
 */
namespace Marchwyn.Engine.Audio;

using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>Reads the mixer's tree of groups from content/sounds/mixer.xml.</summary>
internal static class MixerFile
{
    private static readonly MemberTable GroupMembers = new(typeof(MixerGroup));

    public static void Read(string file, Mixer mixer)
    {
        if (File.Exists(file))
            Read(file, mixer, XmlFile.Load(file), mixer.Root);
    }

    private static void Read(string file, Mixer mixer, XElement parent, MixerGroup parentGroup)
    {
        foreach (var element in parent.Elements())
        {
            var group = new MixerGroup { Name = element.Name.LocalName };
            AttributeReader.Populate(file, element, (group, GroupMembers));
            // Adding a group before its children keeps parents ahead of them in the mixer's array,
            // as Mixer.ReadBlock requires.
            mixer.Add(group, parentGroup);
            Read(file, mixer, element, group);
        }
    }
}
