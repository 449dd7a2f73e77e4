namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Rendering;

public sealed partial class World
{
    private readonly CameraRenderer cameraRenderer = new();
    private readonly CameraBlur blur = new();
    private readonly DrawList offscreenList = new();

    /// <summary>Bakes sprites and glyphs; null without a window.</summary>
    public ITextureBaker? TextureBaker { get; set; }

    /// <summary>Provides render targets and screenshots; null without a window.</summary>
    public IScreen? Screen { get; set; }

    /// <summary>The light that throws long shadows now.</summary>
    public Flare Flare { get; set; }

    /// <summary>
    /// Whether everything in view had a picture when it was last drawn; always true without a window.
    /// </summary>
    public bool IsPictureComplete { get; private set; } = true;

    internal void ReportMissingPicture() => IsPictureComplete = false;

    /// <summary>Fills the draw list: the world, camera by camera, then the UI.</summary>
    public void Draw(DrawList list)
    {
        IsPictureComplete = true;
        Interpolator.ApplyInterpolated(Clock.StepFraction);
        Widgets.Prepare();
        foreach (var camera in Visibility.Cameras)
            if (camera.Target is { } target)
                DrawInto(target, camera);
        foreach (var camera in Visibility.Cameras)
            if (camera.Target is null)
                Draw(camera, list);
        Widgets.Draw(list);
        Interpolator.RestoreActual();
    }

    private void Draw(Camera camera, DrawList list)
    {
        if (camera.Blur <= 0 || Screen is not { } screen)
        {
            Render(camera, list);
            return;
        }
        offscreenList.Clear();
        Render(camera, offscreenList);
        blur.Draw(offscreenList, camera.TargetSize, camera.Blur * camera.TargetSize.Y / 1080, screen, list);
    }

    private void DrawInto(Sprite target, Camera camera)
    {
        offscreenList.Clear();
        Render(camera, offscreenList);
        Screen?.DrawInto(target, offscreenList, camera.TargetSize, Math.Max(1, Input.ScreenSize.Y / 1080));
    }

    private void Render(Camera camera, DrawList list)
    {
        cameraRenderer.Render(camera, Visibility.Renderers, list);
        Widgets.DrawInWorld(camera, list);
    }
}
