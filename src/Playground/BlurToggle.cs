/*
 * Tweens the blur of the camera on the same object over half a second, down to 0 for sharp or up
 * to the chosen strength.
 */
namespace Marchwyn.Playground;

using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Tweening;

/// <summary>Fades a camera's blur in and out.</summary>
public sealed class BlurToggle : Component
{
    public float Blur { get; set; } = 8;

    public void Set(bool isSharp)
    {
        var camera = Object.GetRequired<Camera>();
        Tweens.Value(camera, () => camera.Blur, blur => camera.Blur = blur, isSharp ? 0 : Blur, 0.5f);
    }
}
