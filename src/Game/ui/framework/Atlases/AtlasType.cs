namespace Marchwyn.UI;

/// <summary>None: the screen that is shown decides.</summary>
public enum AtlasType
{
    MainUI,
    GameUI,
    None,
}
