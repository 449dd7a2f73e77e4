namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Tweening;

/// <summary>Turns its card over about the upright axis.</summary>
public sealed class TurningCard : Component
{
    private bool isFolded;

    public void Turn()
    {
        isFolded = !isFolded;
        Object.TurnTo(new Vector3(0, isFolded ? 180 : 0, 0), 0.5f, fully: true);
    }
}
