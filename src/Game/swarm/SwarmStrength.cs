namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's level, and the badge that shows it.</summary>
public sealed partial class SwarmStrength : Component
{
    public enum SwarmStrengthChangeType
    {
        LevelUp,
        LevelDown,
        None,
    }

    /// <summary>One badge for each level.</summary>
    public Sprite[] SwarmStrengthSprites { get; set; } = [];
    public SpriteRenderer? SwarmStrengthImage { get; set; }
    public SpriteRenderer? OldSwarmStrengthImage { get; set; }
    public Animator? SwarmStrengthAnimator { get; set; }

    /// <summary>The level of so many soldiers: ten have level 0, eleven level 1.</summary>
    public static int GetSwarmStrength(int boidCount)
    {
        var limits = Balancing.Instance.MaxCollectableBoids;
        for (int level = limits.Count - 1; level > 0; level--)
        {
            if (limits[level - 1] < boidCount)
                return level;
        }
        return 0;
    }

    public Sprite? GetSwarmStrengthSprite(int boidCount) =>
        SwarmStrengthSprites.ElementAtOrDefault(GetSwarmStrength(boidCount)) ?? SwarmStrengthSprites.FirstOrDefault();

    public void SetSwarmStrength(int boidCount, int oldBoidCount, SwarmStrengthChangeType type)
    {
    }

    /// <summary>Shows the badge that is due; an animation calls it at the right moment.</summary>
    public void SetSwarmStrengthSprite()
    {
    }
}
