namespace Marchwyn.UI;

/// <summary>Plays the looping scene of a card's skill, as strong as the card's stars make it.</summary>
public sealed class SkillVideo : Component
{
    public ClipScreen Screen { get; set; }

    public void Play(ActiveSkillData card)
    {
        Screen.Play($"{card.SkillType}Clip");
        foreach (var part in Screen.Object.GetAllInChildren<ClipTier>(includeInactive: true))
            part.Apply(card.Stars);
        foreach (var crowd in Screen.Object.GetAllInChildren<ClipCrowd>(includeInactive: true))
            crowd.Casualties = crowd.CasualtiesPerStar * card.Stars;
    }
}
