namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;

public sealed partial class World
{
    private readonly Painter painter = new();
    private readonly CameraBlur blur = new();
    private readonly DrawList aside = new();

    /// <summary>Bakes sprites and glyphs; null without a window.</summary>
    public IPictureHost? PictureHost { get; set; }

    /// <summary>Provides render targets and screenshots; null without a window.</summary>
    public IScreen? Screen { get; set; }

    /// <summary>Fills the draw list: the world, camera by camera, then the UI.</summary>
    public void Draw(DrawList list)
    {
        Smoothing.ShowBetween(Clock.StepShare);
        Widgets.Prepare();
        foreach (var camera in Visibility.Cameras)
            if (camera.Target is { } picture)
                DrawInto(picture, camera);
        foreach (var camera in Visibility.Cameras)
            if (camera.Target is null)
                Draw(camera, list);
        Widgets.Draw(list);
        Smoothing.ShowTrue();
    }

    private void Draw(Camera camera, DrawList list)
    {
        if (camera.Blur <= 0 || Screen is not { } screen)
        {
            Paint(camera, list);
            return;
        }
        aside.Clear();
        Paint(camera, aside);
        blur.Draw(aside, camera.TargetSize, camera.Blur * camera.TargetSize.Y / 1080, screen, list);
    }

    private void DrawInto(Sprite picture, Camera camera)
    {
        aside.Clear();
        Paint(camera, aside);
        Screen?.DrawInto(picture, aside, camera.TargetSize, Math.Max(1, Input.ScreenSize.Y / 1080));
    }

    private void Paint(Camera camera, DrawList list)
    {
        painter.Paint(camera, Visibility.Renderers, list);
        Widgets.DrawInWorld(camera, list);
    }
}
