namespace Marchwyn.UI;

/// <summary>Releases the continue button, also for a player who has no row in the league table.</summary>
public sealed class UIMatchResultSkillsProgress : Component
{
    private const float ReleaseSeconds = 0.5f;

    public static event Action? OnMatchResultSkillAnimationComplete;

    public List<UIMatchResultSkillProgressEntry> SkillsEntries { get; set; } = [];

    protected override void Enabled() => StartRoutine(Release());

    private static IEnumerator<Wait> Release()
    {
        yield return Wait.Seconds(ReleaseSeconds);
        OnMatchResultSkillAnimationComplete?.Invoke();
    }
}
