namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Lets a plant lean in the wind, and tremble when something hits it.</summary>
public sealed class Swaying : Component
{
    private const float TrembleSeconds = 0.7f;

    private Renderer picture;
    private float trembleBegan = float.NegativeInfinity;
    private float trembleDegrees;

    /// <summary>How far it leans in a strong gust.</summary>
    public float Degrees { get; set; } = 1.6f;

    public void Tremble(float degrees = 7)
    {
        trembleDegrees = degrees;
        trembleBegan = Time.Now;
    }

    protected override void Created() => picture = Object.Need<SpriteRenderer>();

    protected override void Frame()
    {
        if (!picture.IsSeen)
            return;
        float lean = Wind.At(Object.Position) * Degrees;
        float since = (Time.Now - trembleBegan) / TrembleSeconds;
        if (since < 1)
            lean += trembleDegrees * (1 - since) * (1 - since) * MathF.Sin(since * 22);
        Object.LocalAngles = new Vector3(45, 0, -lean);
    }
}
