namespace Marchwyn.UI;

/// <summary>Plays the looping scene of a card's skill, as strong as the card's stars make it.</summary>
public sealed class SkillVideo : Component
{
    public ClipScreen Screen { get; set; }

    /// <summary>Starts in the next frame: the popup and its scene together would take too long for one.</summary>
    public void Play(ActiveSkillData card)
    {
        Screen.Stop();
        StopRoutines();
        StartRoutine(PlayNextFrame(card));
    }

    private IEnumerator<Wait> PlayNextFrame(ActiveSkillData card)
    {
        yield return Wait.NextFrame;
        Screen.Play($"{card.SkillType}Clip");
        foreach (var part in Screen.Object.GetAllInChildren<ClipTier>(includeInactive: true))
            part.Apply(card.Stars);
        foreach (var crowd in Screen.Object.GetAllInChildren<ClipCrowd>(includeInactive: true))
            crowd.Casualties = crowd.CasualtiesPerStar * card.Stars;
    }
}
