namespace Marchwyn.UI;

/// <summary>Marks a hero's button while one of his skills is being upgraded.</summary>
public sealed class GuiHeroUpgradeIndicator : GuiUpgradeIndicator
{
    public void OnHeroSkillUpgradeStarted(int heroID, int skillID) => EnableOnUpgradeIndicator();

    public void OnHeroSkillUpgradeFinished(int heroID, int skillID) => DisableOnUpgradeIndicator();
}
