namespace Marchwyn.Engine;

public sealed partial class World
{
    private readonly Painter painter = new();

    /// <summary>Who bakes sprites and letters; null without a window.</summary>
    public IPictureHost? PictureHost { get; set; }

    /// <summary>Turns what is visible into quads: the battlefield camera by camera, then the interface.</summary>
    public void Draw(DrawList list)
    {
        Smoothing.ShowBetween(Clock.StepShare);
        Widgets.Prepare();
        foreach (var camera in Visibility.Cameras)
            if (camera.Target is null)
            {
                painter.Paint(camera, Visibility.Renderers, list);
                Widgets.DrawInWorld(camera, list);
            }
        Widgets.Draw(list);
        Smoothing.ShowTrue();
    }
}
