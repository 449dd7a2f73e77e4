namespace Marchwyn.UI;

/// <summary>Sets its renderer's sprite by name, again whenever the arena's atlas changes.</summary>
public sealed class AtlasSpriteRenderer : Component
{
    public string SpriteName { get; set; }

    protected override void Enabled()
    {
        AtlasManager.OnSpriteAtlasLoaded += HandleOnSpriteAtlasLoaded;
        HandleOnSpriteAtlasLoaded();
    }

    protected override void Disabled() => AtlasManager.OnSpriteAtlasLoaded -= HandleOnSpriteAtlasLoaded;

    private void HandleOnSpriteAtlasLoaded() =>
        Object.GetRequired<SpriteRenderer>().Sprite = AtlasManager.Instance.GetAtlasSprite(SpriteName);
}
