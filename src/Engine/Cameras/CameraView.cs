namespace Marchwyn.Engine.Cameras;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>A snapshot of a camera's pose and projection, for fast conversions between world and pixels.</summary>
public readonly struct CameraView
{
    private readonly Vector3 eye;
    private readonly Vector3 right;
    private readonly Vector3 up;
    private readonly float pixelsPerUnit;
    private readonly Vector2 middle;
    private readonly bool isInterface;

    public CameraView(Camera camera, Vector2 pixels)
    {
        eye = camera.Object.Position;
        right = camera.Object.Right;
        up = camera.Object.Up;
        Forward = camera.Object.Forward;
        pixelsPerUnit = pixels.Y / (2 * camera.Size);
        middle = pixels / 2;
        Pixels = pixels;
        Host = camera.Object.World.PictureHost;
    }

    /// <summary>The view of the UI plane: along z, centred on the origin.</summary>
    internal CameraView(Vector2 pixels, float pixelsPerUnit, IPictureHost? host)
    {
        isInterface = true;
        eye = new Vector3(0, 0, -1000);
        right = Vector3.UnitX;
        up = Vector3.UnitY;
        Forward = Vector3.UnitZ;
        this.pixelsPerUnit = pixelsPerUnit;
        middle = pixels / 2;
        Pixels = pixels;
        Host = host;
    }

    public Vector2 Pixels { get; }
    public Vector3 Forward { get; }
    public float PixelsPerUnit => pixelsPerUnit;
    public IPictureHost? Host { get; }

    public Vector2 ToPixels(Vector3 world) => middle + ToPixelDirection(world - eye);

    public Vector2 ToPixelDirection(Vector3 direction) =>
        new(Vector3.Dot(direction, right) * pixelsPerUnit, -Vector3.Dot(direction, up) * pixelsPerUnit);

    public Ray RayThrough(Vector2 pixel)
    {
        var off = (pixel - middle) / pixelsPerUnit;
        // the near plane is behind the camera, so that objects close to it are hit too
        return new Ray(eye + right * off.X - up * off.Y - Forward * 500, Forward);
    }

    public bool Sees(Vector2 pixel, float reachInUnits)
    {
        float reach = reachInUnits * pixelsPerUnit;
        return pixel.X + reach >= 0
            && pixel.Y + reach >= 0
            && pixel.X - reach <= Pixels.X
            && pixel.Y - reach <= Pixels.Y;
    }

    /// <summary>Whether the sprite is baked; requests baking if it isn't.</summary>
    public bool IsReady(Sprite sprite)
    {
        if (!sprite.Region.IsBaked)
            sprite.Want(Host, !isInterface);
        return sprite.Region.IsBaked;
    }
}
