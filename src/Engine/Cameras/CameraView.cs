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
    private readonly Vector2 center;
    private readonly bool isInterface;

    public CameraView(Camera camera, Vector2 pixels)
    {
        eye = camera.Object.Position;
        right = camera.Object.Right;
        up = camera.Object.Up;
        Forward = camera.Object.Forward;
        pixelsPerUnit = pixels.Y / (2 * camera.Size);
        center = pixels / 2;
        PixelSize = pixels;
        Baker = camera.Object.World.TextureBaker;
    }

    /// <summary>The view of the UI plane: along z, centred on the origin.</summary>
    internal CameraView(Vector2 pixels, float pixelsPerUnit, ITextureBaker? baker)
    {
        isInterface = true;
        eye = new Vector3(0, 0, -1000);
        right = Vector3.UnitX;
        up = Vector3.UnitY;
        Forward = Vector3.UnitZ;
        this.pixelsPerUnit = pixelsPerUnit;
        center = pixels / 2;
        PixelSize = pixels;
        Baker = baker;
    }

    public Vector2 PixelSize { get; }
    public Vector3 Forward { get; }
    public float PixelsPerUnit => pixelsPerUnit;
    public ITextureBaker? Baker { get; }

    public Vector2 ToPixels(Vector3 world) => center + ToPixelDirection(world - eye);

    public Vector2 ToPixelDirection(Vector3 direction) =>
        new(Vector3.Dot(direction, right) * pixelsPerUnit, -Vector3.Dot(direction, up) * pixelsPerUnit);

    public Ray PixelToRay(Vector2 pixel)
    {
        var offset = (pixel - center) / pixelsPerUnit;
        // the near plane is behind the camera, so that objects close to it are hit too
        return new Ray(eye + right * offset.X - up * offset.Y - Forward * 500, Forward);
    }

    public bool IsInView(Vector2 pixel, float radiusInUnits)
    {
        float radius = radiusInUnits * pixelsPerUnit;
        return pixel.X + radius >= 0
            && pixel.Y + radius >= 0
            && pixel.X - radius <= PixelSize.X
            && pixel.Y - radius <= PixelSize.Y;
    }

    /// <summary>Whether the sprite is baked; requests baking if it isn't.</summary>
    public bool IsReady(Sprite sprite)
    {
        if (!sprite.Region.IsBaked)
            sprite.RequestBake(Baker, !isInterface);
        return sprite.Region.IsBaked;
    }

    /// <summary>Requests all that are missing at once, instead of each when the one before it is baked.</summary>
    public bool AreReady(params ReadOnlySpan<Sprite> sprites)
    {
        bool areReady = true;
        foreach (var sprite in sprites)
            areReady &= IsReady(sprite);
        return areReady;
    }
}
