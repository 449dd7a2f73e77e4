namespace Marchwyn.Engine.Particles;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;

public sealed partial class ParticleSystem
{
    private float reach;

    protected internal override float Reach => reach * Math.Max(Object.Scale.X, Object.Scale.Y);

    /// <summary>Whether the object's scale is applied once at spawn, and not continuously when drawing.</summary>
    private bool IsScaledAtBirth => IsLeftBehind || GrowsInNumber;

    private Color WholeTint => above is null ? Tint : Tint * above.WholeTint;

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (alive == 0)
            return;
        var tint = Color.Lerp(Color.White, WholeTint, TintShare);
        float scale = IsScaledAtBirth ? 1 : Object.Scale.X;
        float pixels = scale * view.PixelsPerUnit;
        // particles that lie on the ground are foreshortened
        float flatness = IsFlat ? -view.ToPixelDirection(Vector3.UnitZ).Y / view.PixelsPerUnit : 1;
        var here = view.ToPixels(Object.Position);
        for (int i = 0; i < alive; i++)
        {
            ref readonly var particle = ref particles[i];
            float share = particle.Age / particle.Life;
            var sprite = Sprites[IsFilm ? (int)(share * Sprites.Count) : Math.Min(particle.Picture, Sprites.Count - 1)];
            if (!view.IsReady(sprite))
                continue;
            var middle = IsLeftBehind ? view.ToPixels(particle.Origin) : here;
            middle += IsOverGround
                ? view.ToPixelDirection(particle.Offset * scale)
                : new Vector2(particle.Offset.X, -particle.Offset.Y) * pixels;
            var (sine, cosine) = MathF.SinCos(particle.Angle * Degree);
            float size = particle.Size * Growth.At(share) * pixels / sprite.Size.X;
            float height = size * Stretch.At(share);
            list.Add(
                sprite,
                middle,
                new Vector2(cosine, sine * flatness) * size,
                new Vector2(-sine, cosine * flatness) * height,
                ColorAt(share, tint)
            );
        }
    }

    private uint ColorAt(float share, Color tint)
    {
        float place = share * (Colors.Count - 1);
        int first = Math.Min((int)place, Colors.Count - 1);
        var color =
            first + 1 < Colors.Count ? Color.Lerp(Colors[first], Colors[first + 1], place - first) : Colors[first];
        color *= tint;
        uint bits = color.WithAlpha(color.A * Fade.At(share)).Premultiplied();
        return Glow > 0 ? bits & 0xffffff | (uint)((bits >> 24) * (1 - Math.Min(Glow, 1))) << 24 : bits;
    }

    private float LongestReach()
    {
        float life = Life.Max;
        float speed =
            Math.Max(Math.Abs(Speed.Min), Math.Abs(Speed.Max))
            + Math.Max(Math.Abs(Lift.Min), Math.Abs(Lift.Max))
            + Drift.Length();
        float size = Size.Max;
        foreach (var sprite in Sprites)
            size = Math.Max(size, Size.Max * sprite.Size.Length() / sprite.Size.X);
        return Radius.Max
            + speed * life
            + Math.Abs(Gravity) * life * life / 2
            + size * Growth.Highest * Math.Max(1, Stretch.Highest);
    }
}
