namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Flies wide rounds above a place, now beating its wings, now gliding.</summary>
public sealed class Soaring : Component
{
    private Vector3 home;
    private SpriteRenderer picture;
    private FlipBook wings;
    private float phase;

    public Vector2 Radius { get; set; } = new(26, 15);

    /// <summary>For one round.</summary>
    public float Seconds { get; set; } = 24;

    protected override void Created()
    {
        home = Object.LocalPosition;
        phase = home.X + home.Z;
        picture = Object.Need<SpriteRenderer>();
        wings = Object.Need<FlipBook>();
    }

    protected override void Frame()
    {
        float turn = Time.Now / Seconds * MathF.Tau + phase;
        Object.LocalPosition =
            home + new Vector3(Radius.X * MathF.Cos(turn), 1.5f * MathF.Sin(turn * 3), Radius.Y * MathF.Sin(turn));
        picture.IsMirrored = MathF.Sin(turn) > 0;
        // a few beats, then a glide with open wings
        bool isGliding = MathF.Sin(turn * 5) > 0.1f;
        wings.Speed = isGliding && wings.FrameNumber == 1 ? 0 : 1;
    }
}
