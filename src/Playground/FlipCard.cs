/*
 * Turns the object to 180 degrees about Y, or back to 0, in alternation at each call of Flip.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Tweening;

/// <summary>Flips its card around the vertical axis.</summary>
public sealed class FlipCard : Component
{
    private bool isFlipped;

    public void Flip()
    {
        isFlipped = !isFlipped;
        Object.RotateTo(new Vector3(0, isFlipped ? 180 : 0, 0), 0.5f, isFullRotation: true);
    }
}
