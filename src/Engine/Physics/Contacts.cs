namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Questions about the ground, as game code asks them.</summary>
public static class Contacts
{
    /// <summary>What lies under a point of the screen, seen by the main camera.</summary>
    public static Hit? Pick(Vector2 screenPoint, Layers layers) =>
        Camera.Main is { } camera ? Pick(camera.RayThrough(screenPoint), layers) : null;

    public static Hit? Pick(Ray ray, Layers layers) => World.Current.Contacts.Pick(ray, layers);

    public static void FindInCircle(Vector3 middle, float radius, Layers layers, List<ContactShape> into) =>
        World.Current.Contacts.FindInCircle(middle, radius, layers, into);
}
