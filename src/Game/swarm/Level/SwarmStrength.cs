namespace Marchwyn.SwarmLogic;

/// <summary>A swarm's level, and the badge that shows it.</summary>
public sealed class SwarmStrength : Component
{
    public enum SwarmStrengthChangeType
    {
        LevelUp,
        LevelDown,
        None,
    }

    private Sprite? targetSprite;
    private bool isChangeSprite;

    /// <summary>One badge for each level.</summary>
    public Sprite[] SwarmStrengthSprites { get; set; } = [];
    public Image? SwarmStrengthImage { get; set; }
    public Image? OldSwarmStrengthImage { get; set; }
    public Animator? SwarmStrengthAnimator { get; set; }

    /// <summary>The level of a soldier count: 10 is level 0, 11 level 1.</summary>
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

    /// <summary>Shows a level. A change without animation is ignored while an animation is running.</summary>
    public void SetSwarmStrength(int boidCount, int oldBoidCount, SwarmStrengthChangeType type)
    {
        if (type == SwarmStrengthChangeType.None && isChangeSprite)
            return;
        isChangeSprite = true;
        targetSprite = GetSwarmStrengthSprite(boidCount);
        if (type == SwarmStrengthChangeType.None || SwarmStrengthAnimator is not { IsInitialised: true } animator)
        {
            SetSwarmStrengthSprite();
            return;
        }
        if (type == SwarmStrengthChangeType.LevelDown && OldSwarmStrengthImage.Exists())
            OldSwarmStrengthImage.Sprite = GetSwarmStrengthSprite(oldBoidCount);
        animator.SetTrigger(type == SwarmStrengthChangeType.LevelUp ? "StartLevelUp" : "StartLevelDown");
    }

    /// <summary>Swaps in the pending badge; the level animation calls it at its swap point.</summary>
    public void SetSwarmStrengthSprite()
    {
        if (SwarmStrengthImage.Exists())
            SwarmStrengthImage.Sprite = targetSprite;
        isChangeSprite = false;
    }

    protected override void Enabled() => isChangeSprite = false;
}
