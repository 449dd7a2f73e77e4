namespace Marchwyn.Engine.UI;

using System.Numerics;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// Hides its object when seen from behind. Use one on a card's face and one on its back, rotated 180° about y, to make
/// a card that can be flipped.
/// </summary>
public sealed class OneSided : Widget
{
    internal override void ModifyState(ref InheritedState state) =>
        state.IsHidden |= Vector3.Dot(Object.Forward, state.List.View.Forward) < 0;
}
