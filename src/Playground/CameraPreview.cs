namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;

/// <summary>Shows what another camera sees in a UI image.</summary>
public sealed class CameraPreview : Component
{
    public Camera Camera { get; set; }
    public Vector2 Size { get; set; }

    protected override void Started() =>
        Camera.Target = Object.GetRequired<Image>().Sprite = new Sprite("screen/second", Size)
        {
            IsRenderTarget = true,
        };

    protected override void Frame()
    {
        // once around the island in a minute
        var (sine, cosine) = MathF.SinCos(Time.Now * MathF.Tau / 60);
        Camera.Object.Position = new Vector3(70 * cosine, 100, 60 * sine - 100);
    }
}
