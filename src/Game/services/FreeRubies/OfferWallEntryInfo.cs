namespace Marchwyn.Services;

/// <summary>The icons of a kind of free-rubies task.</summary>
public sealed class OfferWallEntryInfo
{
    public PreOfferwallType Type { get; set; }
    public Sprite? Logo { get; set; }

    /// <summary>A small mark on the logo.</summary>
    public Sprite? TaskTypeLog { get; set; }
}
