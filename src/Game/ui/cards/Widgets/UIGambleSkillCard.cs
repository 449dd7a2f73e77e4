/*
 * Extends the common card with a description, a star title and a frame for epic skills.
 * InitSkillCard lets the base fill the shared parts first, then sets its own from the same data.
 */
namespace Marchwyn.UI;

/// <summary>The large card of the details popup, with its description and a title of stars.</summary>
public sealed class UIGambleSkillCard : UISkillCard
{
    public Text? GambleSkillCardInfoText { get; set; }
    public SceneObject GambleSkillCardTitleStar1Object { get; set; }
    public SceneObject GambleSkillCardTitleStar2Object { get; set; }
    public SceneObject GambleSkillCardTitleStar3Object { get; set; }
    public SceneObject GambleSkillCardTitleStar4Object { get; set; }

    public override void InitSkillCard(ActiveSkillData skillData, bool isInit)
    {
        base.InitSkillCard(skillData, isInit);
        GambleSkillCardInfoText?.Term = skillData.DescriptionTerm;
        SetTitleStars(skillData.Stars);
        Parts.EpicSkillCardEffectFrameObject?.SetActive(skillData.IsEpicSkill());
    }

    /// <summary>
    /// Each object stands for a whole count, so 3 shows only the third one. A count outside 1 to 4
    /// hides them all.
    /// </summary>
    public void SetTitleStars(int stars)
    {
        GambleSkillCardTitleStar1Object.SetActive(stars == 1);
        GambleSkillCardTitleStar2Object.SetActive(stars == 2);
        GambleSkillCardTitleStar3Object.SetActive(stars == 3);
        GambleSkillCardTitleStar4Object.SetActive(stars == 4);
    }
}
