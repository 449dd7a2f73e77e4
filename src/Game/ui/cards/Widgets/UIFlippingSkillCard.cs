namespace Marchwyn.UI;

/// <summary>A card that is dealt face down and then turned over.</summary>
public class UIFlippingSkillCard : UISkillCard
{
    public SceneObject FlippingSkillCardBackSideObject { get; set; }

    public override void InitSkillCard(ActiveSkillData skillData, bool isInit)
    {
        base.InitSkillCard(skillData, isInit);
        FlippingSkillCardBackSideObject.MoveToBack();
    }
}
