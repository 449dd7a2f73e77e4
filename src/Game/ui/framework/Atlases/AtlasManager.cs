namespace Marchwyn.UI;

/// <summary>Gives out sprites by name: those of the menus, those of a match, and those of the island that is played on.</summary>
public sealed class AtlasManager : Component
{
    private const int HighestLevel = 9;
    private const string LevelAtlases = "SpriteAtlases/";

    public delegate void OnSpriteAtlasLoadedHandler();

    /// <summary>Another island's sprites are at hand.</summary>
    public static event OnSpriteAtlasLoadedHandler? OnSpriteAtlasLoaded;

    private string? currentAtlas;
    private GameScreen currentGameScreen;

    public static AtlasManager Instance { get; private set; }

    /// <summary>The folders that belong to an atlas; the first one that has a sprite gives it.</summary>
    public List<string> AtlasMainUI { get; set; } = [];
    public List<string> AtlasGameUI { get; set; } = [];

    /// <summary>Takes the sprites of a league stage, 0 to 9; any other number means the tutorial's.</summary>
    public void SwitchLevelAtlas(int level) =>
        LoadAtlas(level is >= 0 and <= HighestLevel ? $"Level_0{level}" : "Tutorial");

    public void LoadAtlas(string atlasName)
    {
        currentAtlas = LevelAtlases + atlasName;
        OnSpriteAtlasLoaded?.Invoke();
    }

    /// <summary>A sprite of the island; none before the first island. What an island doesn't draw in its own way is the same on all.</summary>
    public Sprite? GetAtlasSprite(string spriteName) =>
        currentAtlas is null ? null : Find([currentAtlas, "battlefield", "forest"], spriteName);

    public Sprite? GetUIAtlasSprite(AtlasType atlasType, string spriteName)
    {
        bool isGame =
            atlasType == AtlasType.GameUI || (atlasType == AtlasType.None && currentGameScreen == GameScreen.Battle);
        return Find(isGame ? AtlasGameUI : AtlasMainUI, spriteName);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;

    protected override void Disabled() => MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;

    private static Sprite? Find(IEnumerable<string> atlases, string spriteName)
    {
        foreach (string atlas in atlases)
            if (World.Current.Sprites.FindIfDrawn($"{atlas}/{spriteName}") is { } sprite)
                return sprite;
        return null;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen) => currentGameScreen = gameScreen;
}
