namespace Marchwyn.Engine;

using System.Numerics;

public sealed partial class ParticleSystem
{
    protected internal override void Draw(DrawList list, in CameraView view)
    {
        float scale = Object.Scale.X * view.PixelsPerUnit;
        for (int i = 0; i < alive; i++)
        {
            ref readonly var particle = ref particles[i];
            var sprite = Sprites[Math.Min(particle.Picture, Sprites.Count - 1)];
            if (!view.IsReady(sprite))
                continue;
            float share = particle.Age / particle.Life;
            float size = particle.Size * Growth.At(share) * scale / sprite.Size.X;
            var color = ColorAt(share);
            uint bits = color.Premultiplied();
            if (Glow > 0)
                bits = bits & 0xffffff | (uint)((bits >> 24) * (1 - Math.Min(Glow, 1))) << 24;
            var middle = view.ToPixels(IsLeftBehind ? particle.Place : Object.ToWorld(particle.Place));
            AddQuad(list, sprite.Region, middle, size, particle.Angle, bits);
        }
    }

    private Color ColorAt(float share)
    {
        float place = share * (Colors.Count - 1);
        int first = Math.Min((int)place, Colors.Count - 1);
        var color = first + 1 < Colors.Count ? Color.Lerp(Colors[first], Colors[first + 1], place - first) : Colors[first];
        color *= Tint;
        return color.WithAlpha(color.A * Fade.At(share));
    }

    private static void AddQuad(DrawList list, in PictureRegion region, Vector2 middle, float size, float degrees, uint color)
    {
        var (sine, cosine) = MathF.SinCos(degrees * MathF.PI / 180);
        var across = new Vector2(cosine, sine) * size;
        var down = new Vector2(-sine, cosine) * size;
        var left = middle + across * region.Min.X;
        var right = middle + across * region.Max.X;
        var top = down * region.Min.Y;
        var bottom = down * region.Max.Y;
        list.Add(region.Page, left + top, right + top, right + bottom, left + bottom, region.UvMin, region.UvMax, color);
    }
}
