/*
 * Sets the colour once at creation, so later changes of ReplaceColor don't show; without a
 * SpriteRenderer nothing happens.
 */
namespace Marchwyn.UI;

/// <summary>Tints a white sprite.</summary>
public sealed class SetDefaultReplaceSpriteColor : Component
{
    public Color ReplaceColor { get; set; } = new(0.30196f, 0.941176f, 0);

    protected override void Created()
    {
        if (Get<SpriteRenderer>() is { } sprite)
            sprite.Color = ReplaceColor;
    }
}
