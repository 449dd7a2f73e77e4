namespace Marchwyn.UI;

/// <summary>The ring on the ground under a swarm: how large it is, whose, and where it goes.</summary>
public sealed partial class SwarmBottom : Component
{
    private const float ScaleOfRadius = 0.04f;
    private const float LeastRadius = 0.1f;
    private const float SecondsToGrow = 0.8f;
    private const float SecondsToShrink = 3;
    private const float SecondsToSplit = 2;
    private const float SecondsBeforeScaling = 0.1f;

    private Tween? scaling;
    private float lastRadius = -1;
    private float targetScale = 1;

    public SwarmController ParentSwarm { get; set; }
    public RingRenderer Ring { get; set; }

    // without and with the skill to split
    public Sprite NormalBottomSprite { get; set; }
    public Sprite SplitBottomSprite { get; set; }

    /// <summary>Grows at a spring, and shrinks slowly.</summary>
    public void SetSwarmBottomSprite(float radius)
    {
        if (radius == lastRadius)
            return;
        bool isFirst = lastRadius < 0;
        lastRadius = radius;
        targetScale = Math.Max(LeastRadius, radius) * ScaleOfRadius;
        CancelCalls(nameof(StartScaling));
        scaling?.Stop();
        if (isFirst)
            Object.LocalScale = new Vector3(targetScale);
        else
            CallLater(nameof(StartScaling), SecondsBeforeScaling);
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
            grows ? SecondsToGrow
            : ParentSwarm.CurrentSwarmState == SwarmController.SwarmState.Split ? SecondsToSplit
            : SecondsToShrink;
        scaling = Object.ScaleTo(targetScale, seconds).Ease(grows ? Ease.OutBack : Ease.Linear);
    }
}
