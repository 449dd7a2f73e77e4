namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Flies a bird in an ellipse around its start position, alternating between flapping and gliding.</summary>
public sealed class CirclingFlight : Component
{
    private Vector3 center;
    private SpriteRenderer renderer;
    private FlipBook wings;
    private float phase;

    public Vector2 Radius { get; set; } = new(26, 15);

    /// <summary>The duration of one lap.</summary>
    public float Seconds { get; set; } = 24;

    protected override void Created()
    {
        center = Object.LocalPosition;
        phase = center.X + center.Z;
        renderer = Object.GetRequired<SpriteRenderer>();
        wings = Object.GetRequired<FlipBook>();
    }

    protected override void Frame()
    {
        float angle = Time.Cyclic / Seconds * MathF.Tau + phase;
        Object.LocalPosition =
            center + new Vector3(Radius.X * MathF.Cos(angle), 1.5f * MathF.Sin(angle * 3), Radius.Y * MathF.Sin(angle));
        renderer.IsMirrored = MathF.Sin(angle) > 0;
        // a few wing beats, then a glide with open wings
        bool isGliding = MathF.Sin(angle * 5) > 0.1f;
        wings.Speed = isGliding && wings.FrameIndex == 1 ? 0 : 1;
    }
}
