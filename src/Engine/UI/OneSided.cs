namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// Can only be seen from its front, like a printed card. One on the face and one on a back that is turned by 180°
/// about the upright axis make a card that can be turned over.
/// </summary>
public sealed class OneSided : Widget
{
    internal override void Shape(ref Inherited look) =>
        look.IsHidden |= Vector3.Dot(Object.Forward, look.Walk.View.Forward) < 0;
}
