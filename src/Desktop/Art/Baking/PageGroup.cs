namespace Marchwyn.Desktop;

using Marchwyn.Engine;

/// <summary>What is drawn among each other shares pages, so that a crowd or a panel takes one call.</summary>
internal enum PageGroup { Interface, Battlefield, Ground }

internal static class PageGroups
{
    public static PageGroup Of(Sprite sprite) =>
        sprite.File is not null ? PageGroup.Ground
        : sprite.Name.StartsWith("interface/", StringComparison.Ordinal) ? PageGroup.Interface
        : PageGroup.Battlefield;
}
