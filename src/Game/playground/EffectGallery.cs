namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine;

/// <summary>Sets the stands below it in rows, each with its effect's name.</summary>
public sealed class EffectGallery : Component
{
    public static EffectGallery? Instance { get; private set; }

    public int Columns { get; set; } = 7;

    /// <summary>From stand to stand, to the right and down the map.</summary>
    public Vector2 Step { get; set; } = new(34, 38);

    public EffectStand? Find(string effect) => Object.Child(effect)?.Get<EffectStand>();

    protected override void Created()
    {
        Instance = this;
        for (int i = 0; i < Object.ChildCount; i++)
        {
            var stand = Object.Child(i);
            stand.LocalPosition = new Vector3(i % Columns * Step.X, 0, i / Columns * -Step.Y);
            AddName(stand);
        }
    }

    private static void AddName(SceneObject stand)
    {
        var sign = new SceneObject("Name", stand) { LocalPosition = new Vector3(0, 0, -14), LocalAngles = new Vector3(45, 0, 0) };
        var text = sign.Add<TextRenderer>();
        (text.Value, text.Size, text.Order) = (stand.Name, 26, 1000);
    }
}
