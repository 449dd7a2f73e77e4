/*
 * Links tutorial dialogs to the controls that their texts ask for. Find looks the control up anew
 * at each call, so a menu that is not open gives null instead of a stale object. IsUnderPointer
 * builds on it, and ZurazUIDialog uses both to decide whether a click or a key may close the
 * dialog.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>What the text of a tutorial dialog asks the player to click.</summary>
internal static class DialogTargets
{
    /// <summary>
    /// A battlefield dialog accepts any pointer position, and no control is looked up. Otherwise
    /// the control must exist, be active and have the pointer in its rectangle, so a null from Find
    /// means false.
    /// </summary>
    public static bool IsUnderPointer(int dialogIndex) =>
        IsBattlefield(dialogIndex)
        || (Find(dialogIndex) is { IsActive: true } target && target.Rect.Contains(World.Current.Input.Pointer));

    /// <summary>Null while the control is not there, and for a text that asks for none.</summary>
    public static SceneObject? Find(int dialogIndex) =>
        dialogIndex switch
        {
            HoldLeftButton => Scenes.Find<UISkillButtonController>()?.LeftEmptySlot,
            ChooseDragon => QuickEquipCardPointer.FindCard(ActiveSkillType.Dragon)?.Object,
            HoldRightButton => Scenes.Find<UISkillButtonController>()?.RightEmptySlot,
            StrikeWithSword => Scenes.Find<UISkillSwordButton>()?.View.Object,
            OpenChest => Scenes.Find<UITutorialBattleMenu>()?.PointerToOpenChest.Get<TutorialFocus>()?.Target,
            OpenQuests => Scenes.Find<UIQuestSkillCard>()?.Object,
            CollectQuestReward or StartUpgradeQuest => Scenes
                .Find<UIQuestScreen>()
                ?.Object.GetAllInChildren<UIQuestEntry>()
                .Select(row => row.FindPointer(dialogIndex)?.Parent)
                .FirstOrDefault(static button => button is not null),
            UpgradeCard => Scenes
                .Find<UISkillCardMenu>()
                ?.GetSkillCard((int)ActiveSkills.ActiveSkills.Sword_Tier1)
                ?.Object,
            SkipUpgrade => Scenes.Find<UIUseRepairUpgradeSkillCard>()?.SkipButtonObject,
            ChooseHero => Scenes.Find<UITutorialHeroMenu>()?.HeroCards.Child(0),
            SummonHero => Scenes.Find<UITutorialHeroMenu>()?.FirstStarTab.Object,
            OpenLeague => Scenes.Find<UIMainMenuLeague>()?.Object,
            _ => null,
        };

    /// <summary>
    /// Find has no case for these, so without this test no click would count for them.
    /// </summary>
    private static bool IsBattlefield(int dialogIndex) =>
        dialogIndex is CollectSoldiers or DefeatFirstEnemy or DefeatSecondEnemy or DefeatHunir;
}
