namespace Marchwyn.UI;

/// <summary>Shows the selected hero, at first the player's own, as an animated figure.</summary>
public sealed class UIHeroPreview : Component
{
    private Hero.HeroIds currentHero;

    /// <summary>Has a state for each hero. It must be enabled before this component.</summary>
    public Animator HeroPreviewAnimator { get; set; }

    protected override void Enabled()
    {
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        HandleOnHeroCardSelected(HeroDisplay.InitialHero);
    }

    protected override void Disabled() => UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        currentHero = selectedHero;
        string? trigger = currentHero switch
        {
            Hero.HeroIds.Vikings_Nurgrim => "playNurgrim",
            Hero.HeroIds.Vikings_Mjoelnar => "playMjolnar",
            Hero.HeroIds.Vikings_Bjoern => "playBjorn",
            Hero.HeroIds.Vikings_Voodoo => "playBoatongo",
            Hero.HeroIds.Vikings_Teleporter => "playFreya",
            Hero.HeroIds.Vikings_TerrorGoat => "playBeastMaster",
            _ => null,
        };
        if (trigger is not null)
            HeroPreviewAnimator.SetTrigger(trigger);
    }
}
