namespace Marchwyn.UI;

/// <summary>The ring under a swarm, which shows its size, owner and heading.</summary>
public sealed partial class SwarmBottom : Component
{
    private const float ScalePerRadius = 0.04f;
    private const float MinRadius = 0.1f;
    private const float ShrinkSeconds = 3;
    private const float SplitSeconds = 2;
    private const float ScaleDelaySeconds = 0.1f;

    private NumberTween? scaleTween;
    private float lastRadius = -1;
    private float targetScale = 1;

    public SwarmController ParentSwarm { get; set; }
    public RingRenderer Ring { get; set; }

    public RingArrows ScaleUpArrows { get; set; }
    public RingArrows ScaleDownArrows { get; set; }

    // the mission markers, which are scaled with the ring
    public LiveMissionHelper? LiveMissionHelper { get; set; }
    public TutorialMissionHelper? TutorialMissionHelper { get; set; }

    /// <summary>The seconds that a growth takes.</summary>
    public float ScaleTweenTime { get; set; } = 0.8f;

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
        ScaleUpArrows.Stop();
        ScaleDownArrows.Stop();
        if (isFirst)
            SetScale(targetScale);
        else
            CallLater(nameof(StartScaling), ScaleDelaySeconds);
    }

    /// <summary>The angles of a picture that lies on the ground, for a swarm with this heading.</summary>
    public static Vector3 ToGroundAngles(Vector3 heading) => new(90, 0, 360 - (heading.Y + 180));

    public void SetSwarmBottomRotation(Vector3 angles) => Object.LocalAngles = ToGroundAngles(angles);

    [PublicAPI]
    public Vector3 GetRotation() => Object.LocalAngles;

    public void SetBottomSprite(IReadOnlyList<ActiveSkill> activeSkills) =>
        Ring.Line = activeSkills.Any(static skill => skill.GetActiveSkillData().SkillType == ActiveSkillType.Split)
            ? SplitBottomSprite
            : NormalBottomSprite;

    /// <summary>The player's own swarms are no mission's target.</summary>
    public void HideMissionMarkers()
    {
        LiveMissionHelper?.SetVisible(false);
        TutorialMissionHelper?.SetVisible(false);
    }

    protected override void Enabled()
    {
        lastRadius = -1;
        flicker?.Stop();
        flicker = null;
    }

    private void StartScaling()
    {
        bool grows = Object.LocalScale.X < targetScale;
        float seconds =
            grows ? ScaleTweenTime
            : ParentSwarm.CurrentSwarmState == SwarmController.SwarmState.Split ? SplitSeconds
            : ShrinkSeconds;
        scaleTween ??= new NumberTween(this, SetScale);
        scaleTween.Ease(grows ? Ease.OutBack : Ease.Linear);
        scaleTween.Play(Object.LocalScale.X, targetScale, seconds);
        if (grows)
            ScaleUpArrows.Play(seconds, Ease.OutQuad, times: 1);
        else
            ScaleDownArrows.Play(seconds, Ease.Linear, times: 2);
    }

    private void SetScale(float scale)
    {
        Object.LocalScale = new Vector3(scale);
        LiveMissionHelper?.Object.LocalScale = new Vector3(scale);
        TutorialMissionHelper?.Object.LocalScale = new Vector3(scale);
    }
}
