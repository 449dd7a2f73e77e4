namespace Marchwyn.Desktop;

using Marchwyn.Engine;

/// <summary>What is drawn among each other shares pages, so that a crowd or a panel takes one call.</summary>
internal enum PageGroup { Interface, Battlefield, Ground }

internal static class PageGroups
{
    private static readonly HashSet<string> InterfaceAtlases = ["interface", "icons", "hud", "map", "portraits", "UI", "Avatars"];

    public static PageGroup Of(Sprite sprite) =>
        sprite.File is not null ? PageGroup.Ground
        : InterfaceAtlases.Contains(sprite.Name.Split('/')[0]) ? PageGroup.Interface
        : PageGroup.Battlefield;
}
