namespace Marchwyn.Profile;

/// <summary>Saved by name.</summary>
public enum SpecialOfferType
{
    None,

    /// <summary>Marks the empty offer.</summary>
    RewardedVideo,
    Hero,
    Invite,
    StarterPackage,
}
