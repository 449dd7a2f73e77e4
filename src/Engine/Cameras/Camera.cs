namespace Marchwyn.Engine.Cameras;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>An orthographic camera. Its object's position and rotation say from where and how it looks.</summary>
public sealed class Camera : Component
{
    /// <summary>Half of the height that it shows, in world units on its own plane.</summary>
    public float Size { get; set; } = 34;

    /// <summary>Cameras draw from the lowest order to the highest.</summary>
    public int Order { get; set; }

    /// <summary>What it shows.</summary>
    public Layers Shows { get; set; } = Layers.All;

    /// <summary>The colour behind everything; transparent leaves what was drawn before.</summary>
    public Color Background { get; set; } = Color.Clear;

    /// <summary>The picture that it draws into instead of the screen.</summary>
    public Sprite? Target { get; set; }

    /// <summary>How far out of focus its picture is, in pixels at 1920 × 1080; 0 is sharp.</summary>
    public float Blur { get; set; }

    /// <summary>The first camera on the screen.</summary>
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

    /// <summary>The measures of its picture, in pixels.</summary>
    public Vector2 TargetSize => Target?.Size ?? Object.World.Input.ScreenSize;

    public CameraView View => new(this, TargetSize);

    /// <summary>The ray that goes into the world at a point of the screen, y down from the upper left.</summary>
    public Ray RayThrough(Vector2 screenPoint) => View.RayThrough(screenPoint);

    public Vector2 ToScreen(Vector3 world) => View.ToPixels(world);

    /// <summary>0 to 1 across the picture, from the lower left; outside for what it doesn't show.</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var size = TargetSize;
        var place = ToScreen(world);
        return new Vector2(place.X / size.X, 1 - place.Y / size.Y);
    }

    protected internal override void Enabled() => Object.World.Visibility.Add(this);

    protected internal override void Disabled() => Object.World.Visibility.Remove(this);
}
