/*
 * Chooses one action per look at the battlefield and carries it out with clicks and key presses.
 * PlayUntil calls ActInMatch while the battle screen is up and no dialog is open; that method
 * hands over to the menu code, the tutorial fights, the real match or the respawn button. Walking,
 * chasing and collecting all end in WalkTowards, which clicks beside the army. Nothing here waits
 * for success: an action without effect is simply chosen again at the next look.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Pickups;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>What he does on the battlefield while no dialog is open.</summary>
internal sealed partial class NewPlayer
{
    public const string Name = "Ylva";

    /// <summary>How far from the middle of the screen he clicks at most, so that he misses the buttons.</summary>
    private const float ReachPixels = 300;

    private static readonly string[] SkillKeys = ["w", "e", "r", "q"];

    /// <summary>
    /// Counts over all matches and restarts, so the keys go on in turn: 0 gives w, 3 gives q, 4
    /// gives w again.
    /// </summary>
    private int presses;

    /// <summary>In a real match he also tries his skills, one after the other.</summary>
    public bool UsesSkills { get; set; }

    public static SwarmGroupController Army => SwarmGroupController.Instance;

    public static List<SwarmGroupController> Enemies =>
        SwarmsController.Instance.GetAllSwarmGroups().FindAll(static army => army != Army && army.IsAlive());

    public void ChaseEnemies() => Chase(Enemies);

    /// <summary>
    /// Only the direction to the point counts, not its distance. With the army at (960, 540) on the
    /// screen and the point at (960, 600), the click lands on (960, 840).
    /// </summary>
    public void WalkTowards(Vector3 point)
    {
        var camera = Camera.Main!;
        var from = camera.ToScreen(Army.GetGroupCenter());
        var way = camera.ToScreen(point) - from;
        // Normalizing a zero vector gives NaN, so he does not click when he already stands on the
        // point.
        if (way != Vector2.Zero)
            Click(from + Vector2.Normalize(way) * ReachPixels);
    }

    private void ActInMatch()
    {
        // The name form comes before the other popups, because ActInMenus would look for a button
        // to close it and never type.
        if (Popup == FeedbackScreen.PlayerName)
            TypeName();
        else if (Popup is not null)
            ActInMenus();
        else if (!Army.Exists())
            return;
        else if (Tutorial.IsInTutorial)
            ActInFirstFights();
        else if (Army.IsAlive())
            ActInRealMatch();
        else
            Click("Respawn");
    }

    private void ActInFirstFights()
    {
        // The index is that of the last dialog, which is closed by now. For one without a case he
        // does nothing, and PlayUntil lets time pass.
        switch (Tutorial.CurrentDialogIndex)
        {
            case CollectSoldiers:
                CollectNearestSoldiers();
                break;
            case DefeatFirstEnemy or DefeatSecondEnemy or DefeatHunir:
                ChaseEnemies();
                break;
            case HoldLeftButton:
                Click(Scenes.Find<UISkillButtonController>()?.LeftEmptySlot);
                break;
            case ChooseDragon:
                // The card is used only when none is on offer, so choosing and using fall to
                // different looks.
                if (!ChooseCard(ActiveSkillType.Dragon))
                    UseCard(ActiveSkillType.Dragon);
                break;
            case HoldRightButton:
                if (!ChooseCard(ActiveSkillType.Sword))
                    Click(Scenes.Find<UISkillButtonController>()?.RightEmptySlot);
                break;
            case StrikeWithSword:
                UseCard(ActiveSkillType.Sword);
                break;
        }
    }

    private void ActInRealMatch()
    {
        if (UsesSkills)
            Press(SkillKeys[presses++ % SkillKeys.Length]);
        // Only strictly smaller armies are chased: with 20 boids he goes for 19, but leaves 20
        // alone and collects soldiers.
        if (!Chase(Enemies.FindAll(static enemy => enemy.GetGroupBoidCount() < Army.GetGroupBoidCount())))
            CollectNearestSoldiers();
    }

    private void TypeName()
    {
        if (Scenes.Find<GuiPlayerName>() is not { } form)
            return;
        // A look either types or confirms: the filled field sends the next look to the button.
        if (form.InputField.Value == "")
            Name.ToList().ForEach(Input.TypeCharacter);
        else
            Click("NameOk");
    }

    private void CollectNearestSoldiers()
    {
        if (Mercenary.GetNearest(Army.GetGroupCenter()) is { } soldiers)
            WalkTowards(soldiers.Object.Position);
    }

    private bool Chase(List<SwarmGroupController> enemies)
    {
        // MinBy returns null for an empty list, and the false result then tells ActInRealMatch to
        // collect instead.
        var nearest = enemies.MinBy(static enemy => Vector3.Distance(enemy.GetGroupCenter(), Army.GetGroupCenter()));
        if (nearest is not null)
            WalkTowards(nearest.GetGroupCenter());
        return nearest is not null;
    }

    private bool ChooseCard(ActiveSkillType skill) =>
        Click(
            Shown<UIQuickEquipSkillCard>()
                .FirstOrDefault(card => card.GetActiveSkillData() is { Stars: 1 } data && data.SkillType == skill)
                ?.Object
        );

    private void UseCard(ActiveSkillType skill) =>
        Click(Shown<UISkillButton>().FirstOrDefault(button => button.SkillButtonType == skill)?.View.Object);
}
