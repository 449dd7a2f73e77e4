namespace Marchwyn.UI;

/// <summary>The ring under a swarm, which shows its size, owner and heading.</summary>
public sealed partial class SwarmBottom : Component
{
    private const float ScalePerRadius = 0.04f;
    private const float MinRadius = 0.1f;
    private const float GrowSeconds = 0.8f;
    private const float ShrinkSeconds = 3;
    private const float SplitSeconds = 2;
    private const float ScaleDelaySeconds = 0.1f;

    private Tween? scaleTween;
    private float lastRadius = -1;
    private float targetScale = 1;

    public SwarmController ParentSwarm { get; set; }
    public RingRenderer Ring { get; set; }

    // without and with the split skill
    public Sprite NormalBottomSprite { get; set; }
    public Sprite SplitBottomSprite { get; set; }

    /// <summary>Resizes the ring: it grows with an overshoot and shrinks slowly.</summary>
    public void SetSwarmBottomSprite(float radius)
    {
        if (radius == lastRadius)
            return;
        bool isFirst = lastRadius < 0;
        lastRadius = radius;
        targetScale = Math.Max(MinRadius, radius) * ScalePerRadius;
        CancelCalls(nameof(StartScaling));
        scaleTween?.Stop();
        if (isFirst)
            Object.LocalScale = new Vector3(targetScale);
        else
            CallLater(nameof(StartScaling), ScaleDelaySeconds);
    }

    public void SetSwarmBottomRotation(Vector3 angles) =>
        Object.LocalAngles = new Vector3(90, 0, 360 - (angles.Y + 180));

    public void SetBottomSprite(IReadOnlyList<ActiveSkill> activeSkills) =>
        Ring.Line = activeSkills.Any(static skill => skill.GetActiveSkillData().SkillType == ActiveSkillType.Split)
            ? SplitBottomSprite
            : NormalBottomSprite;

    protected override void Enabled()
    {
        lastRadius = -1;
        flicker = null;
    }

    private void StartScaling()
    {
        bool grows = Object.LocalScale.X < targetScale;
        float seconds =
            grows ? GrowSeconds
            : ParentSwarm.CurrentSwarmState == SwarmController.SwarmState.Split ? SplitSeconds
            : ShrinkSeconds;
        scaleTween = Object.ScaleTo(targetScale, seconds).Ease(grows ? Ease.OutBack : Ease.Linear);
    }
}
