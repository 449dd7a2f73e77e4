/*
 * Draws the live particles as tinted sprites and computes how far they can reach. Draw works out
 * the tint, scale and foreshortening once, then places each particle in pixels, from its own
 * origin or from the emitter, and evaluates the curves at its age as a fraction of its lifetime.
 * ComputeBoundsRadius adds up the worst cases without the object's scale.
 */
namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;

public sealed partial class ParticleSystem
{
    private float boundsRadius;

    protected internal override float BoundsRadius => boundsRadius * Math.Max(Object.Scale.X, Object.Scale.Y);

    /// <summary>Whether the object's scale is applied once at spawn, and not continuously when drawing.</summary>
    private bool IsScaledAtSpawn => IsInWorldSpace || ScalesCount;

    private bool IsAmongWidgets => Object.World.Widgets.IsInScreenCanvas(this);

    private Color InheritedTint => parentSystem is null ? Tint : Tint * parentSystem.InheritedTint;

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (liveCount == 0)
            return;
        // At strength 0 the tint is white, which leaves the colours unchanged; at 1 it is the
        // product of the tints up the chain of parent systems.
        var tint = Color.Lerp(Color.White, InheritedTint, TintStrength);
        float scale = IsScaledAtSpawn ? 1 : Object.Scale.X;
        float pixels = scale * view.PixelsPerUnit;
        // particles that lie on the ground are foreshortened
        float foreshortening = IsFlat ? -ToGroundPixels(view, Vector3.UnitZ).Y / view.PixelsPerUnit : 1;
        var emitterPixels = view.ToPixels(Object.Position);
        for (int i = 0; i < liveCount; i++)
        {
            ref readonly var particle = ref particles[i];
            float fraction = particle.Age / particle.Lifetime;
            // A flip book plays once per life: with 8 sprites, a fraction of 0.5 shows index 4.
            // The fraction must stay below 1, or the index would pass the end.
            var sprite = Sprites[
                IsFlipBook ? (int)(fraction * Sprites.Count) : Math.Min(particle.SpriteIndex, Sprites.Count - 1)
            ];
            if (!view.IsReady(sprite))
                continue;
            var center = IsInWorldSpace ? view.ToPixels(particle.Origin) : emitterPixels;
            // Offsets count y upwards and pixels downwards, hence the negated y.
            center += MovesOverGround
                ? ToGroundPixels(view, particle.Offset * scale)
                : new Vector2(particle.Offset.X, -particle.Offset.Y) * pixels;
            var (sine, cosine) = MathF.SinCos(particle.Angle * RadiansPerDegree);
            // Dividing by the sprite's width makes Size a width, whatever the sprite's resolution.
            float size = particle.Size * Growth.Evaluate(fraction) * pixels / sprite.Size.X;
            float height = size * Stretch.Evaluate(fraction);
            list.Add(
                sprite,
                center,
                new Vector2(cosine, sine * foreshortening) * size,
                new Vector2(-sine, cosine * foreshortening) * height,
                ColorAt(fraction, tint)
            );
        }
    }

    /// <summary>Among widgets, the ground is seen at the battlefield's angle, so that its effects work there too.</summary>
    private Vector2 ToGroundPixels(in CameraView view, Vector3 offset) =>
        view.ToPixelDirection(
            IsAmongWidgets ? new Vector3(offset.X, (offset.Y + offset.Z) * TiltProjection, 0) : offset
        );

    private uint ColorAt(float fraction, Color tint)
    {
        // With three colours, a fraction of 0.75 gives 1.5, halfway between the second and the
        // third. At 1 there is no next colour, so the last is used alone.
        float colorIndex = fraction * (Colors.Count - 1);
        int first = Math.Min((int)colorIndex, Colors.Count - 1);
        var color =
            first + 1 < Colors.Count ? Color.Lerp(Colors[first], Colors[first + 1], colorIndex - first) : Colors[first];
        color *= tint;
        return color.WithAlpha(color.A * Fade.Evaluate(fraction)).Premultiplied(Glow);
    }

    private float ComputeBoundsRadius()
    {
        float life = Life.Max;
        // The speeds are added as if they all pointed the same way.
        float speed =
            Math.Max(Math.Abs(Speed.Min), Math.Abs(Speed.Max))
            + Math.Max(Math.Abs(Lift.Min), Math.Abs(Lift.Max))
            + Drift.Length();
        float size = Size.Max;
        // Size is a width, so tall sprites reach further: one of 3 by 4 has a diagonal of 5 and
        // counts as 5/3 of Size.Max.
        foreach (var sprite in Sprites)
            size = Math.Max(size, Size.Max * sprite.Size.Length() / sprite.Size.X);
        // With radius 1, speed 2, life 3 and gravity 4, a particle's centre gets at most 1 + 6 +
        // 18 = 25 away, and the sprite's own extent is added to that.
        return Radius.Max
            + speed * life
            + Math.Abs(Gravity) * life * life / 2
            + size * Growth.MaxValue * Math.Max(1, Stretch.MaxValue);
    }
}
