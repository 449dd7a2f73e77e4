namespace Marchwyn.UI;

/// <summary>Reveals a mission's row: first its title, then its reward.</summary>
public sealed class UIMatchResultLiveMissionEntryAnimate : Component
{
    private const float FadeSeconds = 0.25f;
    private const float RewardAfterSeconds = 0.5f;
    private const float PunchSeconds = 0.5f;

    private static readonly Vector3 ChestPunch = new(0.1f, 0.1f, 0);

    public SceneObject AppearFX { get; set; }
    public CanvasGroup EntryGroup { get; set; }
    public CanvasGroup RewardGroup { get; set; }
    public Image ChestImage { get; set; }

    /// <summary>Staggers the rows. They are filled after half a second, so it must be longer.</summary>
    public float DelayInSeconds { get; set; }

    protected override void Enabled() => StartRoutine(Appear());

    private IEnumerator<Wait> Appear()
    {
        AppearFX.SetActive(false);
        RewardGroup.Alpha = EntryGroup.Alpha = 0;
        yield return Wait.Seconds(DelayInSeconds);
        AppearFX.SetActive(true);
        EntryGroup.FadeTo(1, FadeSeconds);
        yield return Wait.Seconds(RewardAfterSeconds);
        RewardGroup.FadeTo(1, FadeSeconds);
        yield return Wait.Seconds(FadeSeconds);
        ChestImage.Object.PunchScale(ChestPunch, PunchSeconds);
    }
}
