/*
 * Keeps an animated figure in step with the hero selection. While enabled it listens to the static
 * event of the hero cards, and it starts with the player's current hero if there is one. Disabled
 * must unsubscribe, or the event would keep calling this component.
 */
namespace Marchwyn.UI;

/// <summary>Shows the selected hero, or the player's own, as an animated figure.</summary>
public sealed class UIHeroPreview : Component
{
    public IdleUnitAnimator Figure { get; set; }

    /// <summary>The name of the hero's puppet.</summary>
    public static string GetPuppetName(Hero.HeroIds hero)
    {
        // Takes the part after the last underscore: "Ab_CdEf" gives "cdEf", and a name without one
        // is used whole.
        string name = hero.ToString().Split('_')[^1];
        return char.ToLowerInvariant(name[0]) + name[1..];
    }

    protected override void Enabled()
    {
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        if (Player.Instance.CurrentNation.GetCurrentHero() is { Id: not Hero.HeroIds.None } hero)
            HandleOnHeroCardSelected(hero.Id);
    }

    protected override void Disabled() => UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        Figure.Object.SetActive(false);
        Figure.Unit = GetPuppetName(selectedHero);
        Figure.Object.SetActive(true);
    }
}
