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
    private readonly WidgetWalk onScreen = new();
    private readonly WidgetWalk standing = new();
    private readonly Brush brush;
    private int pictureNumber;

    internal WidgetSystem(World world)
    {
        this.world = world;
        var letters = new LetterCase();
        brush = new Brush(letters);
        WorldBrush = new Brush(letters);
        ContentValues.Register(
            typeof(LetterStyle),
            static name =>
                name switch
                {
                    "plain" => LetterStyle.Plain,
                    "title" => LetterStyle.Title,
                    "label" => LetterStyle.Label,
                    "heading" => LetterStyle.Heading,
                    "gold" => LetterStyle.Gold,
                    _ => null,
                },
            "plain, title, label, heading or gold"
        );
    }

    /// <summary>A separate context for world text, which may be drawn while a canvas is being drawn.</summary>
    internal Brush WorldBrush { get; }

    /// <summary>The projection of the UI plane onto the screen.</summary>
    public CameraView View
    {
        get
        {
            var screen = world.Input.ScreenSize;
            return new CameraView(
                screen,
                Canvas.PixelsPerUnit * Canvas.ScaleFor(screen, CanvasFit.ByShape),
                world.PictureHost
            );
        }
    }

    internal void Add(Canvas canvas)
    {
        if (canvases.Count == 0)
            world.Input.ScreenChanged += LayOutAnew;
        canvases.Add(canvas);
    }

    internal void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);
        if (canvases.Count == 0)
            world.Input.ScreenChanged -= LayOutAnew;
    }

    /// <summary>
    /// Collects the screen's widgets before drawing, and marks the renderers among them so that world cameras skip
    /// them.
    /// </summary>
    internal void Prepare()
    {
        Walk(onScreen, inWorld: false, View, Layers.All);
        pictureNumber++;
        for (int i = 0; i < onScreen.Count; i++)
        {
            var components = onScreen[i].Object.Components;
            for (int k = 0; k < components.Count; k++)
                if (components[k] is Renderer renderer)
                    renderer.CanvasPicture = pictureNumber;
        }
    }

    internal bool IsOnScreen(Renderer renderer) => renderer.CanvasPicture == pictureNumber;

    /// <summary>Draws the world canvases for one camera.</summary>
    internal void DrawInWorld(Camera camera, DrawList list)
    {
        Walk(standing, inWorld: true, camera.View, camera.Shows);
        Draw(standing, list);
    }

    internal void Draw(DrawList list) => Draw(onScreen, list);

    private void Draw(WidgetWalk walk, DrawList list)
    {
        if (walk.Count == 0 || world.PictureHost is null)
            return;
        brush.Begin(walk.View);
        for (int i = 0; i < walk.Count; i++)
        {
            ref readonly var entry = ref walk[i];
            if (!brush.Take(entry.Object, entry.Look))
                continue;
            var components = entry.Object.Components;
            for (int k = 0; k < components.Count; k++)
            {
                if (components[k] is Widget { IsRunning: true, IsVisible: true } widget)
                    Guard.Run(widget, brush, static (one, with) => one.Draw(with));
                else if (walk == onScreen && components[k] is Renderer { IsRunning: true } renderer)
                    Guard.Run(renderer, brush, static (one, with) => with.Draw(one));
                else
                    continue;
                brush.EndWidget();
            }
        }
        brush.End(list);
    }

    private void Walk(WidgetWalk walk, bool inWorld, in CameraView view, Layers shown)
    {
        walk.Begin(view);
        foreach (var canvas in canvases)
            if (canvas.IsInWorld == inWorld && canvas.IsOutermost && shown.Has(canvas.Object.Layer))
                walk.Add(canvas);
        walk.Sort();
    }

    /// <summary>Converts a screen point to the object's local space; null if the object is seen edge-on.</summary>
    internal Vector2? FindPoint(SceneObject thing, Vector2 screenPoint) =>
        ViewOf(thing) is { } view ? FindPoint(thing, screenPoint, view) : null;

    private static Vector2? FindPoint(SceneObject thing, Vector2 screenPoint, in CameraView view)
    {
        var (across, up) = Brush.AxesOf(thing, view);
        var off = screenPoint - view.ToPixels(thing.Position);
        float area = across.X * up.Y - across.Y * up.X;
        return Math.Abs(area) < 1e-6f
            ? null
            : new Vector2(off.X * up.Y - off.Y * up.X, across.X * off.Y - across.Y * off.X) / area;
    }

    private CameraView? ViewOf(SceneObject thing)
    {
        Canvas? outermost = null;
        for (var place = thing; place is not null; place = place.Parent)
            outermost = place.Get<Canvas>() ?? outermost;
        return outermost is { IsInWorld: true } ? Camera.Main?.View : View;
    }

    private void LayOutAnew()
    {
        foreach (var canvas in canvases)
            canvas.Object.OwnRect?.MarkStale();
    }
}
