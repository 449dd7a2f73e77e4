namespace Marchwyn.UI;

/// <summary>The player's level in the menus.</summary>
public sealed class UILevel : LevelBadge;
