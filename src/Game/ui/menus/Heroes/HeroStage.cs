namespace Marchwyn.UI;

/// <summary>The rune stone on which a hero is shown large; it plays his summons.</summary>
public sealed class HeroStage : Component
{
    public Animator SummonAnimator { get; set; }
    public IdleUnitAnimator Figure { get; set; }

    public void PlaySummons() => SummonAnimator.Play("Summon");

    /// <summary>Called by the summons' animation.</summary>
    public void Perform(string animation) => Figure.Perform(animation);

    protected override void Enabled() => UIHeroSkillSummonDetails.OnHeroSummoned += HandleOnHeroSummoned;

    protected override void Disabled() => UIHeroSkillSummonDetails.OnHeroSummoned -= HandleOnHeroSummoned;

    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero) => PlaySummons();
}
