namespace Marchwyn.UI;

/// <summary>Gives something on the island its sprite by name, and another one when the island changes.</summary>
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
        Object.Need<SpriteRenderer>().Sprite = AtlasManager.Instance.GetAtlasSprite(SpriteName);
}
