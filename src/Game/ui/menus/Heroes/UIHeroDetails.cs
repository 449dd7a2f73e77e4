/*
 * Follows the static selection event of the hero cards while enabled, and turns the hero's id into
 * keys for the localized texts.
 */
namespace Marchwyn.UI;

/// <summary>Shows the selected hero's name and description.</summary>
public sealed class UIHeroDetails : Component
{
    public Text HeroNameText { get; set; }
    public Text HeroBynameText { get; set; }
    public Text HeroDescriptionText { get; set; }

    protected override void Enabled()
    {
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        // The event reports only later selections, so the first hero is shown by a direct call.
        HandleOnHeroCardSelected(HeroDisplay.InitialHero);
    }

    protected override void Disabled() => UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        // Vikings_Nurgrim gives Hero.Vikings.Nurgrim, to which .Byname or .Description is added.
        string textKey = "Hero." + selectedHero.ToString().Replace('_', '.');
        HeroNameText.Value = Helpers.GetLocalizedHeroNameFormHeroId(selectedHero);
        HeroBynameText.Value = Helpers.GetLocalizedString(textKey + ".Byname");
        HeroDescriptionText.Value = Helpers.GetLocalizedString(textKey + ".Description");
    }
}
