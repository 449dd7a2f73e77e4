namespace Marchwyn.Engine.Cameras;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>An orthographic camera, placed and aimed by its object.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the visible height, in world units.</summary>
    public float Size { get; set; } = 34;

    /// <summary>Cameras draw from the lowest order to the highest.</summary>
    public int Order { get; set; }

    /// <summary>The layers that it renders.</summary>
    public Layers VisibleLayers { get; set; } = Layers.All;

    /// <summary>The clear colour; transparent keeps what was drawn before.</summary>
    public Color Background { get; set; } = Color.Clear;

    /// <summary>The render target; null renders to the screen.</summary>
    public Sprite? Target { get; set; }

    /// <summary>The blur radius in pixels at 1920 × 1080; 0 is sharp.</summary>
    public float Blur { get; set; }

    /// <summary>The camera with the lowest order that renders to the screen.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in World.Current.Visibility.Cameras)
                if (camera.Target is null && (first is null || camera.Order < first.Order))
                    first = camera;
            return first;
        }
    }

    /// <summary>The size of the render target or screen, in pixels.</summary>
    public Vector2 TargetSize => Target?.Size ?? Object.World.Input.ScreenSize;

    public CameraView View => new(this, TargetSize);

    /// <summary>The world ray through a screen point (origin at the upper left, y down).</summary>
    public Ray ScreenToRay(Vector2 screenPoint) => View.PixelToRay(screenPoint);

    public Vector2 ToScreen(Vector3 world) => View.ToPixels(world);

    /// <summary>Viewport coordinates: 0 to 1 from the lower left; outside that range for points out of view.</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var size = TargetSize;
        var screenPoint = ToScreen(world);
        return new Vector2(screenPoint.X / size.X, 1 - screenPoint.Y / size.Y);
    }

    protected internal override void Enabled() => Object.World.Visibility.Add(this);

    protected internal override void Disabled() => Object.World.Visibility.Remove(this);
}
