namespace Marchwyn.UI;

/// <summary>Looks up sprites by name in the atlases of the menus, the HUD and the current arena.</summary>
public sealed class AtlasManager : Component
{
    private const string LevelAtlases = "SpriteAtlases/";

    public delegate void OnSpriteAtlasLoadedHandler();

    /// <summary>Raised when the arena's atlas has changed.</summary>
    public static event OnSpriteAtlasLoadedHandler? OnSpriteAtlasLoaded;

    private string? currentAtlas;
    private GameScreen currentGameScreen;

    public static AtlasManager Instance { get; private set; }

    /// <summary>The sprite folders of an atlas, in lookup order.</summary>
    public List<string> AtlasMainUI { get; set; } = [];
    public List<string> AtlasGameUI { get; set; } = [];

    /// <summary>For cards also during a match: the HUD's frames of the same names are round.</summary>
    public static Sprite? FindMenuSprite(string name) => FindOrWarn(Instance.AtlasMainUI, name);

    public static Sprite? FindHudSprite(string name) => FindOrWarn(Instance.AtlasGameUI, name);

    /// <summary>
    /// Switches to the atlas of a league stage, 0 to 9; any other number means the tutorial's. No atlas exists yet,
    /// because the islands share their sprites. One would be a folder such as content/sprites/SpriteAtlases/Level_03, and
    /// its sprites would come before the shared ones.
    /// </summary>
    public void SwitchLevelAtlas(int level) =>
        LoadAtlas(level is >= 0 and <= LeagueDataController.MaxStage ? $"Level_0{level}" : "Tutorial");

    public void LoadAtlas(string atlasName)
    {
        currentAtlas = LevelAtlases + atlasName;
        OnSpriteAtlasLoaded?.Invoke();
    }

    /// <summary>A sprite of the arena's atlas, else a shared one; null until an atlas is loaded.</summary>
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

    /// <summary>A picture that is named after a value, such as a mission, is easily forgotten with a new one.</summary>
    private static Sprite? FindOrWarn(List<string> atlases, string spriteName)
    {
        var sprite = Find(atlases, spriteName);
        if (sprite is null)
            Log.WarnOnce($"there is no sprite '{spriteName}' in {string.Join(" or ", atlases)}");
        return sprite;
    }

    private static Sprite? Find(IEnumerable<string> atlases, string spriteName)
    {
        foreach (string atlas in atlases)
            if (World.Current.Sprites.FindOptional($"{atlas}/{spriteName}") is { } sprite)
                return sprite;
        return null;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen) => currentGameScreen = gameScreen;
}
