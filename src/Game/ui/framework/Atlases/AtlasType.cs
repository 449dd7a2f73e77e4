namespace Marchwyn.UI;

/// <summary>With None, the current screen selects the atlas.</summary>
public enum AtlasType
{
    MainUI,
    GameUI,
    None,
}
