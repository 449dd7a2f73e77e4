namespace Marchwyn.UI;

/// <summary>Which pictures are at hand.</summary>
public sealed partial class AtlasManager : Component
{
    public delegate void OnSpriteAtlasLoadedHandler();

    /// <summary>Other pictures go by the same names now.</summary>
    public static event OnSpriteAtlasLoadedHandler? OnSpriteAtlasLoaded;

    public static AtlasManager Instance { get; private set; }

    public void SwitchLevelAtlas(int level)
    {
    }

    protected override void Created() => Instance = this;
}
