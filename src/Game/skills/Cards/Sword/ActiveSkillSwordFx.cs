namespace Marchwyn.ActiveSkills;

/// <summary>
/// The sword at a swarm's rim. It turns about the swarm's centre: at 90 degrees it points ahead, at 180 to the right.
/// It is small while it rests, and grows to its full reach for a swing.
/// </summary>
public sealed class ActiveSkillSwordFx : Component
{
    private const float RestSize = 0.5f;
    private const float WindUpSeconds = 0.2f;
    private const float ShrinkSeconds = 0.35f;
    private const float TrailFadeSeconds = 0.25f;

    // at rest it lies below all units, or it would hang over their faces
    private const int RestOrder = -9;
    private const int SwingOrder = 24;

    private float bladeLength = 1;
    private float size = RestSize;

    /// <summary>Holds both swords, which are authored with a length of 1.</summary>
    public SceneObject Grip { get; set; }
    public SceneObject NormalSwordObject { get; set; }
    public SceneObject EpicSwordObject { get; set; }

    /// <summary>The arc behind the blade, authored for a reach of 1.</summary>
    public SceneObject SwordTrailObject { get; set; }
    public SpriteRenderer Trail { get; set; }
    public Color EpicTrailColor { get; set; } = Color.White;

    /// <summary>Flashes as a warning before the swing.</summary>
    public ParticleSystem Glint { get; set; }

    private bool IsShown => SwordTrailObject.IsSelfActive;

    public void Init(int starLevel)
    {
        Tweens.Stop(this);
        SwordTrailObject.SetActive(true);
        NormalSwordObject.SetActive(starLevel < 4);
        EpicSwordObject.SetActive(starLevel == 4);
        Trail.Color = starLevel == 4 ? EpicTrailColor : Color.White;
        SetAngle(starLevel is >= 1 and <= 4 ? GetSwing(starLevel).Start : 0);
        SetSize(RestSize);
        SetTrailAlpha(0);
    }

    public void Stop()
    {
        SwordTrailObject.SetActive(false);
        NormalSwordObject.SetActive(false);
        EpicSwordObject.SetActive(false);
    }

    /// <summary>The blade spans from the swarm's rim to the end of its reach.</summary>
    public void Resize(float swarmRadius, float reach)
    {
        bladeLength = reach - swarmRadius;
        Grip.LocalPosition = Grip.LocalPosition with { X = -swarmRadius };
        SwordTrailObject.LocalScale = new Vector3(reach);
        SetSize(size);
    }

    public void WindUp()
    {
        if (!IsShown)
            return;
        Tweens.Number(size, 1, WindUpSeconds, SetSize, this).Ease(Ease.OutBack);
        Glint.Play();
    }

    public void PlayAnimation(int starLevel)
    {
        var (rest, target, seconds) = GetSwing(starLevel);
        Tweens.Stop(this);
        SetSize(1);
        Tweens.Number(rest, target, seconds / 2, SetAngle, this).Ease(Ease.InOutQuint);
        Tweens.Number(0, 1, seconds / 4, SetTrailAlpha, this).Ease(Ease.InQuad);
        Tweens.Number(1, 0, TrailFadeSeconds, SetTrailAlpha, this).Delay(seconds * 0.4f);
        Tweens.Number(1, RestSize, ShrinkSeconds, SetSize, this).Delay(seconds / 2 + TrailFadeSeconds);
        // a full turn ends where it began
        if (rest - target < 360)
            Tweens.Number(target, rest, 3 * seconds, SetAngle, this).Delay(2 * seconds).Ease(Ease.InOutSine);
    }

    private static (float Start, float Target, float Seconds) GetSwing(int starLevel) =>
        starLevel switch
        {
            2 => (140, 40, 0.6f),
            3 => (180, 0, 0.75f),
            4 => (180, -180, 1.5f),
            _ => (110, 70, 0.4f),
        };

    private void SetAngle(float degrees) => Object.LocalRotation = Helpers.Yaw(degrees);

    private void SetSize(float fraction)
    {
        size = fraction;
        Grip.LocalScale = new Vector3(bladeLength * fraction);
        int order = fraction > RestSize ? SwingOrder : RestOrder;
        NormalSwordObject.GetRequired<SpriteRenderer>().Order = order;
        EpicSwordObject.GetRequired<SpriteRenderer>().Order = order;
    }

    private void SetTrailAlpha(float alpha) => Trail.Color = Trail.Color with { A = alpha };
}
