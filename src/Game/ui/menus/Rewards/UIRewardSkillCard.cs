namespace Marchwyn.UI;

/// <summary>A card that was just won: it looks new, even if the collection's is locked, worn or being upgraded.</summary>
public sealed class UIRewardSkillCard : UIFlippingSkillCard
{
    public override void InitSkillCard(ActiveSkillData skillData, bool isInit)
    {
        base.InitSkillCard(skillData, isInit);
        Parts.UiLevelLock?.Object.SetActive(false);
        Parts.UpgradingGo?.SetActive(false);
        Parts.SkillCardObjects?.SetActive(true);
        Parts.SkillCardBackgroundIconImage?.Object.SetActive(true);
        Parts.EpicSkillCardEffectFrameObject?.SetActive(skillData.IsEpicSkill());
        Parts.SelectedSkillCardHealthBar?.Fill = 1;
        Parts.SelectedSkillCardHealthBar?.Sprite = GetHealthBarFillSprite(100);
        Parts.WornMark?.SetActive(false);
        Parts.TintPicture(true);
        Parts.TintStock(true);
    }

    // it does not follow the collection's changes
    protected override void Enabled() { }

    protected override void Disabled() { }
}
