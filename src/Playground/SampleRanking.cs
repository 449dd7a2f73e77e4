/*
 * Creates 30 rows from the Row template under its object when it starts, and fills in place, name
 * and points; the template must have children named Place, Name and Points, each with a Text.
 */
namespace Marchwyn.Playground;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;

/// <summary>Fills a list with sample players.</summary>
public sealed class SampleRanking : Component
{
    private static readonly string[] Names =
    [
        "Grimnar",
        "Astrid",
        "Ulfar",
        "Sigrún",
        "Åsa",
        "Łukasz",
        "José",
        "Jürgen",
        "Ødger",
        "Şebnem",
        "Željko",
        "<b>Bold</b>",
    ];

    public Template Row { get; set; }

    protected override void Started()
    {
        for (int i = 0; i < 30; i++)
        {
            var row = Row.Create(parent: Object);
            SetText(row, "Place", $"{i + 1}");
            // There are fewer names than rows, so they repeat: place 13 has the first name again.
            SetText(row, "Name", Names[i % Names.Length]);
            // Falls evenly from 2140 to 371 in the last row.
            SetText(row, "Points", $"{2140 - 61 * i}");
        }
    }

    private static void SetText(SceneObject row, string name, string value) =>
        row.Child(name)!.GetRequired<Text>().Value = value; // the template has them
}
