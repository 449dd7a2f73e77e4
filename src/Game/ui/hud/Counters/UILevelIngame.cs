namespace Marchwyn.UI;

/// <summary>The player's level in the HUD.</summary>
public sealed class UILevelIngame : LevelBadge;
