/*
 * Sets the sprite, square size, colour and flat rotation of the image on its own object, taking
 * the angles from SwarmBottom.
 */
namespace Marchwyn.UI;

/// <summary>A swarm's ring as an image, for canvases that lie on the ground.</summary>
public sealed class SwarmBottomTarget : Component
{
    public Sprite BottomCircleSprite { get; set; }

    private Image BottomImage => Object.GetRequired<Image>();

    [PublicAPI]
    public void SetSwarmBottomSprite(float circleLength)
    {
        BottomImage.Sprite = BottomCircleSprite;
        // The factor falls as the length grows: 2 gives 13 * 2 = 26, and 8 gives 12 * 8 = 96.
        SetSwarmBottomDimension((14 - MathF.Sqrt(circleLength / 2)) * circleLength);
    }

    public void SetSwarmBottomDimension(float newDimension) => Object.Rect.Size = new Vector2(newDimension);

    [PublicAPI]
    public void SetSwarmBottomRotation(Vector3 targetRotation) =>
        Object.LocalAngles = SwarmBottom.ToGroundAngles(targetRotation);

    [PublicAPI]
    public void SetSwarmBottomColor(Color color) => BottomImage.Color = color;
}
