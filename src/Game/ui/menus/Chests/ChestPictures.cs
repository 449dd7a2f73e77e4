/*
 * Builds a chest's sprite name, such as Chest_Wood or Chest_Wood-open, for the menu atlas.
 */
namespace Marchwyn.UI;

internal static class ChestPictures
{
    public static Sprite? Find(Chest.ChestType chestType, bool isOpen = false) =>
        AtlasManager.FindMenuSprite($"Chest_{chestType}{(isOpen ? "-open" : "")}");
}
