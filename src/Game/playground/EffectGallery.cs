/*
 * Lays out the child stands when it is created, filling rows from left to right, and puts a name
 * sign on each. Other code reaches a stand through Instance and Find, which goes by the child's
 * name.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>Sets the stands below it in rows, each with its effect's name.</summary>
public sealed class EffectGallery : Component
{
    public static EffectGallery? Instance { get; private set; }

    public int Columns { get; set; } = 8;

    /// <summary>From stand to stand, to the right and down the map.</summary>
    public Vector2 Step { get; set; } = new(30, 27);

    public EffectStand? Find(string effect) => Object.Child(effect)?.Get<EffectStand>();

    protected override void Created()
    {
        Instance = this;
        int place = 0;
        for (int i = 0; i < Object.ChildCount; i++)
        {
            var stand = Object.Child(i);
            int places = stand.Need<EffectStand>().Places;
            // A stand that would cross the row's end moves to the next row. With 8 columns, a
            // stand of 2 places at place 7 goes to place 8.
            if (place % Columns + places > Columns)
                place += Columns - place % Columns;
            // Centred over its places: at place 8 with 2 places, x is 0.5 * 30 = 15 and z is -27.
            stand.LocalPosition = new Vector3((place % Columns + (places - 1) / 2f) * Step.X, 0, place / Columns * -Step.Y);
            place += places;
            AddName(stand);
        }
    }

    private static void AddName(SceneObject stand)
    {
        var sign = new SceneObject("Name", stand) { LocalPosition = new Vector3(0, 0, -12.5f), LocalAngles = new Vector3(45, 0, 0) };
        var text = sign.Add<TextRenderer>();
        (text.Value, text.Size, text.Order) = (stand.Name, 24, 1000);
    }
}
