namespace Marchwyn.UI;

/// <summary>Crosses its parent from one side to the other and comes in again: clouds over the sea.</summary>
public sealed class Passing : Component
{
    /// <summary>Pixels a second to the right.</summary>
    public float Speed { get; set; } = 12;

    protected override void Frame()
    {
        var rect = Object.Rect;
        float reach = (Object.Parent!.Rect.Width + rect.Width) / 2; // content puts it into a rectangle
        var place = Object.LocalPosition;
        float x = place.X + Speed * Time.Delta;
        if (MathF.Abs(x) > reach && x > 0 == Speed > 0)
            x = -MathF.Sign(Speed) * reach;
        Object.LocalPosition = new Vector3(x, place.Y, place.Z);
    }
}
