/*
 * Arranges the child stands from left to right in rows when created, letting a stand span several
 * columns and rows. Each stand is centred in its span and gets a text label with its object's
 * name. Other code can reach the gallery through Instance and look up a stand by that same name.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;

/// <summary>Lays out its child stands in rows, each labelled with its effect's name.</summary>
public sealed class EffectGallery : Component
{
    public static EffectGallery? Instance { get; private set; }

    public int Columns { get; set; } = 8;

    /// <summary>The spacing of the stands, to the right and down the map.</summary>
    public Vector2 Step { get; set; } = new(30, 25);

    /// <summary>
    /// Gives null if no child has this name or the child has no EffectStand.
    /// </summary>
    public EffectStand? Find(string effect) => Object.Child(effect)?.Get<EffectStand>();

    protected override void Created()
    {
        Instance = this;
        int column = 0,
            row = 0,
            rowSpan = 1;
        for (int i = 0; i < Object.ChildCount; i++)
        {
            var stand = Object.Child(i).GetRequired<EffectStand>();
            // With 8 columns, a stand of 3 still fits at column 5 but wraps at column 6. The new
            // row starts below the tallest stand of the last one.
            if (column + stand.Columns > Columns)
            {
                row += rowSpan;
                column = 0;
                rowSpan = 1;
            }
            // Positions refer to the middle of the span: 3 columns starting at column 2 give (2 +
            // 1) * 30 = 90. Rows grow towards negative z.
            stand.Object.LocalPosition = new Vector3(
                (column + (stand.Columns - 1) / 2f) * Step.X,
                0,
                -(row + (stand.Rows - 1) / 2f) * Step.Y
            );
            AddLabel(stand);
            column += stand.Columns;
            rowSpan = Math.Max(rowSpan, stand.Rows);
        }
    }

    private static void AddLabel(EffectStand stand)
    {
        // The label becomes a child of the stand, so the child count in the caller's loop stays
        // the same. It sits beyond the swarm's radius: a radius of 5 gives z -12, one of 20 gives
        // -24.
        var label = new SceneObject("Name", stand.Object)
        {
            LocalPosition = new Vector3(0, 0, -4 - Math.Max(8, stand.SwarmRadius)),
            LocalAngles = new Vector3(45, 0, 0),
        };
        var text = label.Add<TextRenderer>();
        (text.Value, text.Size, text.Order) = (stand.Object.Name, 24, 1000);
    }
}
