namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;

/// <summary>Draws the widgets of one object: takes places in its rectangle and puts them on the screen.</summary>
internal sealed class Brush(LetterCase letters)
{
    private readonly QuadSorter quads = new();
    private readonly DrawList foreign = new();
    private Vector2 origin;
    private ClipBox? clip;

    /// <summary>The screen or camera that is drawn for.</summary>
    public CameraView View { get; private set; }

    public LetterCase Letters => letters;

    public float Alpha { get; private set; }

    /// <summary>One drawn pixel to the right, and one up, in pixels of the screen.</summary>
    public Vector2 Across { get; private set; }
    public Vector2 Up { get; private set; }

    public void Begin(in CameraView view) => View = view;

    /// <summary>Turns to the next object; false when it can't be seen.</summary>
    public bool Take(SceneObject thing, in Inherited look)
    {
        Alpha = look.Alpha;
        clip = look.Clip;
        if (Alpha <= 0 || clip is { Width: 0 } or { Height: 0 })
            return false;
        origin = View.ToPixels(thing.Position) + look.Shift;
        (Across, Up) = AxesOf(thing, View);
        return true;
    }

    /// <summary>Turns to something in the world whose pixels cover so many units.</summary>
    public void Take(SceneObject thing, float unitsPerPixel)
    {
        Alpha = 1;
        clip = null;
        origin = View.ToPixels(thing.Position);
        (Across, Up) = AxesOf(thing, View);
        Across *= unitsPerPixel;
        Up *= unitsPerPixel;
    }

    public static (Vector2 Across, Vector2 Up) AxesOf(SceneObject thing, in CameraView view)
    {
        var scale = thing.Scale;
        var rotation = thing.Rotation;
        return (
            view.ToPixelDirection(Vector3.Transform(new Vector3(scale.X, 0, 0), rotation)),
            view.ToPixelDirection(Vector3.Transform(new Vector3(0, scale.Y, 0), rotation))
        );
    }

    /// <summary>Where a place of the object lies on the screen.</summary>
    public Vector2 ToPixels(Vector2 local) => origin + Across * local.X + Up * local.Y;

    /// <summary>Draws a part of a page over a rectangle, from its lower left to its upper right corner.</summary>
    public void Quad(int page, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color)
    {
        Vector2 left = Across * min.X,
            right = Across * max.X,
            top = origin + Up * max.Y,
            bottom = origin + Up * min.Y;
        quads.Add(
            page,
            new Vertex(left + top, color, uvMin),
            new Vertex(right + top, color, new Vector2(uvMax.X, uvMin.Y)),
            new Vertex(right + bottom, color, uvMax),
            new Vertex(left + bottom, color, new Vector2(uvMin.X, uvMax.Y)),
            clip
        );
    }

    /// <summary>Draws a quad whose corners are pixels of the screen already.</summary>
    public void Quad(int page, in Vertex a, in Vertex b, in Vertex c, in Vertex d) => quads.Add(page, a, b, c, d, clip);

    /// <summary>Draws an effect or sprite of the battlefield's kind among the widgets.</summary>
    public void Draw(Renderer renderer)
    {
        foreign.Clear();
        renderer.Draw(foreign, View);
        uint alpha = (uint)(Alpha * 256);
        for (int i = 0; i < foreign.Batches.Count; i++)
        {
            var batch = foreign.Batches[i];
            var corners = foreign.VertexArray.AsSpan(batch.FirstQuad * 4, batch.QuadCount * 4);
            for (int k = 0; k < corners.Length; k += 4)
            {
                for (int corner = k; corner < k + 4; corner++)
                    corners[corner].Color = Fade(corners[corner].Color, alpha);
                quads.Add(batch.Page, corners[k], corners[k + 1], corners[k + 2], corners[k + 3], clip);
            }
        }
    }

    /// <summary>Two parts of the colour at a time.</summary>
    private static uint Fade(uint color, uint alpha) =>
        ((color & 0xff00ff) * alpha >> 8 & 0xff00ff) | ((color >> 8 & 0xff00ff) * alpha & 0xff00ff00);

    public void EndWidget() => quads.EndRun(clip);

    public void End(DrawList list) => quads.Flush(list);
}
