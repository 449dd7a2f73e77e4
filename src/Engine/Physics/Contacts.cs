namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Spatial queries on the current world.</summary>
public static class Contacts
{
    /// <summary>The shape under a screen point, through the main camera.</summary>
    public static RayHit? Pick(Vector2 screenPoint, Layers layers) =>
        Camera.Main is { } camera ? Pick(camera.ScreenToRay(screenPoint), layers) : null;

    public static RayHit? Pick(Ray ray, Layers layers) => World.Current.Contacts.Pick(ray, layers);

    public static void FindInCircle(Vector3 center, float radius, Layers layers, List<ContactShape> results) =>
        World.Current.Contacts.FindInCircle(center, radius, layers, results);
}
