namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;

/// <summary>Draws the widgets of one object at a time, transforming local coordinates to the screen.</summary>
internal sealed class WidgetDrawContext(GlyphCache glyphs)
{
    private readonly QuadBatcher quads = new();
    private readonly DrawList rendererList = new();
    private Vector2 origin;
    private ClipRect? clip;

    /// <summary>The view being drawn.</summary>
    public CameraView View { get; private set; }

    public GlyphCache Glyphs => glyphs;

    public float Alpha { get; private set; }

    /// <summary>The object's local x and y unit vectors, in screen pixels.</summary>
    public Vector2 Right { get; private set; }
    public Vector2 Up { get; private set; }

    public void Begin(in CameraView view) => View = view;

    /// <summary>Switches to the next object; returns false if it is invisible.</summary>
    public bool BeginObject(SceneObject obj, in InheritedState state)
    {
        Alpha = state.Alpha;
        clip = state.Clip;
        if (Alpha <= 0 || clip is { Width: 0 } or { Height: 0 })
            return false;
        origin = View.ToPixels(obj.Position) + state.Shift;
        (Right, Up) = GetScreenAxes(obj, View);
        return true;
    }

    /// <summary>Switches to a world object with this many world units per local pixel.</summary>
    public void BeginObject(SceneObject obj, float unitsPerPixel)
    {
        Alpha = 1;
        clip = null;
        origin = View.ToPixels(obj.Position);
        (Right, Up) = GetScreenAxes(obj, View);
        Right *= unitsPerPixel;
        Up *= unitsPerPixel;
    }

    public static (Vector2 Right, Vector2 Up) GetScreenAxes(SceneObject obj, in CameraView view)
    {
        var scale = obj.Scale;
        var rotation = obj.Rotation;
        return (
            view.ToPixelDirection(Vector3.Transform(new Vector3(scale.X, 0, 0), rotation)),
            view.ToPixelDirection(Vector3.Transform(new Vector3(0, scale.Y, 0), rotation))
        );
    }

    /// <summary>Converts a local point to screen pixels.</summary>
    public Vector2 ToPixels(Vector2 local) => origin + Right * local.X + Up * local.Y;

    /// <summary>Adds a textured rectangle, given by its local lower left and upper right corners.</summary>
    public void AddQuad(int page, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color)
    {
        Vector2 left = Right * min.X,
            right = Right * max.X,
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

    /// <summary>Adds a quad whose corners are already in screen pixels.</summary>
    public void AddQuad(int page, in Vertex a, in Vertex b, in Vertex c, in Vertex d) =>
        quads.Add(page, a, b, c, d, clip);

    /// <summary>Draws a world renderer, such as a particle system, among the widgets.</summary>
    public void Draw(Renderer renderer)
    {
        rendererList.Clear();
        renderer.Draw(rendererList, View);
        uint alpha = (uint)(Alpha * 256);
        for (int i = 0; i < rendererList.Batches.Count; i++)
        {
            var batch = rendererList.Batches[i];
            var corners = rendererList.VertexArray.AsSpan(batch.FirstQuad * 4, batch.QuadCount * 4);
            for (int k = 0; k < corners.Length; k += 4)
            {
                for (int corner = k; corner < k + 4; corner++)
                    corners[corner].Color = MultiplyAlpha(corners[corner].Color, alpha);
                quads.Add(batch.Page, corners[k], corners[k + 1], corners[k + 2], corners[k + 3], clip);
            }
        }
    }

    /// <summary>Scales two colour channels per multiplication.</summary>
    private static uint MultiplyAlpha(uint color, uint alpha) =>
        ((color & 0xff00ff) * alpha >> 8 & 0xff00ff) | ((color >> 8 & 0xff00ff) * alpha & 0xff00ff00);

    public void EndWidget() => quads.EndRun(clip);

    public void End(DrawList list) => quads.Flush(list);
}
