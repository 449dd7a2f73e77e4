namespace Marchwyn.UI;

/// <summary>The button of a hero's skill; it earns no experience.</summary>
public abstract class UIHeroSkillButton(ActiveSkillType skillButtonType) : UISkillButton(skillButtonType)
{
    public override void UseButton() => Army?.UseHeroSkill(null);

    protected override void Created()
    {
        base.Created();
        // a hero can't be swapped, so the button is a plain one without a hold
        View.Button.Click += UseButton;
    }

    protected override ActiveSkill? GetSkill() => Army?.GetActiveHeroSkill().OrNull();

    protected override ActiveSkillData? GetRecordBeforeSpawn() => GetChosenHeroSkill();
}

public sealed class UIHeroSkillWildStrikeButton() : UIHeroSkillButton(ActiveSkillType.WildStrike);

public sealed class UIHeroSkillProtectiveShieldButton() : UIHeroSkillButton(ActiveSkillType.ProtectiveShield);

public sealed class UIHeroSkillPoisonCloudButton() : UIHeroSkillButton(ActiveSkillType.PoisonCloud);
