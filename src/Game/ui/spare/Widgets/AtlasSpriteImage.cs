/*
 * Looks the sprite up on enabling, so a name or atlas changed later shows at the next enabling.
 */
namespace Marchwyn.UI;

/// <summary>Sets its image's sprite by name.</summary>
public sealed class AtlasSpriteImage : Component
{
    public string SpriteName { get; set; }
    public AtlasType AtlasType { get; set; }

    protected override void Enabled() =>
        Object.GetRequired<Image>().Sprite = AtlasManager.Instance.GetUIAtlasSprite(AtlasType, SpriteName);
}
