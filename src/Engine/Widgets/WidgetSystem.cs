namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>The interface: canvases with their input and drawing.</summary>
public sealed partial class WidgetSystem
{
    private readonly World world;
    private readonly List<Canvas> canvases = [];
    private readonly WidgetWalk drawn = new();
    private readonly Brush brush = new(new LetterCase());

    internal WidgetSystem(World world)
    {
        this.world = world;
        ContentValues.Register(typeof(LetterStyle), static name => name switch
        {
            "plain" => LetterStyle.Plain, "label" => LetterStyle.Label, "heading" => LetterStyle.Heading, _ => null,
        }, "plain, label or heading");
    }

    /// <summary>How the plane of the interface lies on the screen.</summary>
    public CameraView View
    {
        get
        {
            var screen = world.Input.ScreenSize;
            return new CameraView(screen, Canvas.PixelsPerUnit * Canvas.ScaleFor(screen, CanvasFit.ByShape), world.PictureHost);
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

    /// <summary>Draws the canvases that stand in the world, for one camera.</summary>
    internal void DrawInWorld(Camera camera, DrawList list)
    {
        if (world.PictureHost is not null)
            Draw(inWorld: true, camera.View, camera.Shows, list);
    }

    internal void Draw(DrawList list)
    {
        if (world.PictureHost is not null)
            Draw(inWorld: false, View, Layers.All, list);
    }

    private void Draw(bool inWorld, in CameraView view, Layers shown, DrawList list)
    {
        Walk(drawn, inWorld, view, shown);
        if (drawn.Count == 0)
            return;
        brush.Begin(view);
        for (int i = 0; i < drawn.Count; i++)
        {
            ref readonly var entry = ref drawn[i];
            if (!brush.Take(entry.Object, entry.Look))
                continue;
            var components = entry.Object.Components;
            for (int k = 0; k < components.Count; k++)
                if (components[k] is Widget { IsRunning: true } widget)
                {
                    widget.Draw(brush);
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

    /// <summary>A point of the screen as a place in the object's own measures; null when it is seen from the edge.</summary>
    internal Vector2? FindPoint(SceneObject thing, Vector2 screenPoint) =>
        ViewOf(thing) is { } view ? FindPoint(thing, screenPoint, view) : null;

    private static Vector2? FindPoint(SceneObject thing, Vector2 screenPoint, in CameraView view)
    {
        var (across, up) = Brush.AxesOf(thing, view);
        var off = screenPoint - view.ToPixels(thing.Position);
        float area = across.X * up.Y - across.Y * up.X;
        return Math.Abs(area) < 1e-6f ? null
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
