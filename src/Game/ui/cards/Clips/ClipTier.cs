namespace Marchwyn.UI;

/// <summary>A part of a skill's clip that only some tiers show, or that grows with the stars.</summary>
public sealed class ClipTier : Component
{
    public int MinStars { get; set; } = 1;
    public int MaxStars { get; set; } = ActiveSkillData.EpicStars;

    /// <summary>The fraction of its size that each star after the first adds.</summary>
    public float GrowthPerStar { get; set; }

    /// <summary>The same for the speed of the animator on this object.</summary>
    public float SpeedPerStar { get; set; }

    public void Apply(int stars)
    {
        Object.SetActive(stars >= MinStars && stars <= MaxStars);
        Object.LocalScale *= 1 + GrowthPerStar * (stars - 1);
        Get<Animator>()?.Speed *= 1 + SpeedPerStar * (stars - 1);
    }
}
