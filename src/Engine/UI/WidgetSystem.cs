namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI.Drawing;

/// <summary>Handles input and drawing for all canvases.</summary>
public sealed partial class WidgetSystem
{
    private readonly World world;
    private readonly List<Canvas> canvases = [];
    private readonly WidgetList screenList = new();
    private readonly WidgetList worldList = new();
    private readonly WidgetDrawContext context;
    private int frameNumber;

    internal WidgetSystem(World world)
    {
        this.world = world;
        var glyphs = new GlyphCache();
        context = new WidgetDrawContext(glyphs);
        WorldContext = new WidgetDrawContext(glyphs);
        ContentValues.Register(
            typeof(TextStyle),
            static name =>
                name switch
                {
                    "plain" => TextStyle.Plain,
                    "title" => TextStyle.Title,
                    "label" => TextStyle.Label,
                    "heading" => TextStyle.Heading,
                    "gold" => TextStyle.Gold,
                    _ => null,
                },
            "plain, title, label, heading or gold"
        );
    }

    /// <summary>A separate context for world text, which may be drawn while a canvas is being drawn.</summary>
    internal WidgetDrawContext WorldContext { get; }

    /// <summary>The projection of the UI plane onto the screen.</summary>
    public CameraView View
    {
        get
        {
            var screen = world.Input.ScreenSize;
            return new CameraView(
                screen,
                Canvas.PixelsPerUnit * Canvas.ScaleFor(screen, CanvasFit.ByAspectRatio),
                world.TextureBaker
            );
        }
    }

    internal void Add(Canvas canvas)
    {
        if (canvases.Count == 0)
            world.Input.ScreenChanged += InvalidateLayouts;
        canvases.Add(canvas);
    }

    internal void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);
        if (canvases.Count == 0)
            world.Input.ScreenChanged -= InvalidateLayouts;
    }

    /// <summary>
    /// Collects the screen's widgets before drawing, and marks the renderers among them so that world cameras skip
    /// them.
    /// </summary>
    internal void Prepare()
    {
        Collect(screenList, inWorld: false, View, Layers.All);
        frameNumber++;
        for (int i = 0; i < screenList.Count; i++)
        {
            var components = screenList[i].Object.Components;
            for (int k = 0; k < components.Count; k++)
                if (components[k] is Renderer renderer)
                    renderer.CanvasFrame = frameNumber;
        }
    }

    internal bool IsInScreenCanvas(Renderer renderer) => renderer.CanvasFrame == frameNumber;

    /// <summary>Draws the world canvases for one camera.</summary>
    internal void DrawInWorld(Camera camera, DrawList list)
    {
        Collect(worldList, inWorld: true, camera.View, camera.VisibleLayers);
        Draw(worldList, list);
    }

    internal void Draw(DrawList list) => Draw(screenList, list);

    private void Draw(WidgetList widgets, DrawList list)
    {
        if (widgets.Count == 0 || world.TextureBaker is null)
            return;
        context.Begin(widgets.View);
        for (int i = 0; i < widgets.Count; i++)
        {
            ref readonly var entry = ref widgets[i];
            if (!context.BeginObject(entry.Object, entry.State))
                continue;
            var components = entry.Object.Components;
            for (int k = 0; k < components.Count; k++)
            {
                if (components[k] is Widget { IsRunning: true, IsVisible: true } widget)
                    SafeCall.Run(widget, context, static (item, target) => item.Draw(target));
                else if (widgets == screenList && components[k] is Renderer { IsRunning: true } renderer)
                    SafeCall.Run(renderer, context, static (item, target) => target.Draw(item));
                else
                    continue;
                context.EndWidget();
            }
        }
        context.End(list);
    }

    private void Collect(WidgetList widgets, bool inWorld, in CameraView view, Layers layers)
    {
        widgets.Begin(view);
        foreach (var canvas in canvases)
            if (canvas.IsInWorld == inWorld && canvas.IsOutermost && layers.Has(canvas.Object.Layer))
                widgets.Add(canvas);
        widgets.Sort();
    }

    /// <summary>Converts a screen point to the object's local space; null if the object is seen edge-on.</summary>
    internal Vector2? ScreenToLocal(SceneObject obj, Vector2 screenPoint) =>
        GetView(obj) is { } view ? ScreenToLocal(obj, screenPoint, view) : null;

    private static Vector2? ScreenToLocal(SceneObject obj, Vector2 screenPoint, in CameraView view)
    {
        var (right, up) = WidgetDrawContext.GetScreenAxes(obj, view);
        var offset = screenPoint - view.ToPixels(obj.Position);
        float area = right.X * up.Y - right.Y * up.X;
        return Math.Abs(area) < 1e-6f
            ? null
            : new Vector2(offset.X * up.Y - offset.Y * up.X, right.X * offset.Y - right.Y * offset.X) / area;
    }

    private CameraView? GetView(SceneObject obj)
    {
        Canvas? outermost = null;
        for (var ancestor = obj; ancestor is not null; ancestor = ancestor.Parent)
            outermost = ancestor.Get<Canvas>() ?? outermost;
        return outermost is { IsInWorld: true } ? Camera.Main?.View : View;
    }

    private void InvalidateLayouts()
    {
        foreach (var canvas in canvases)
            canvas.Object.RectOrNull?.MarkDirty();
    }
}
