/*
 * Plays three aimed skills from the button to the click in a TestArena. Aim spawns the player's
 * army with the skill, presses its button and checks that aiming has begun; Tap then clicks a
 * point of the world through the camera. SpawnEnemy puts a target near the army. Aim has to come
 * first, since SpawnEnemy measures from the army's place. xUnit creates the class anew for each
 * case, so every case has an arena of its own.
 */
namespace Marchwyn.Tests.Game.Hud;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.ActiveSkills.ActiveSkillType;
using static Marchwyn.Tests.Game.Hud.SkillButtonTests;

/// <summary>The volley, the lightning and the teleport from the aiming to the player's click.</summary>
public sealed class AimingTests : IDisposable
{
    private readonly TestArena arena = new();

    private static SwarmGroupController Army => SwarmGroupController.Instance;

    public void Dispose() => arena.Dispose();

    [Theory]
    [InlineData(RangeAttack)]
    [InlineData(LightningStrike)]
    [InlineData(Teleporter)]
    public void A_dead_army_neither_shoots_nor_walks(ActiveSkillType skill)
    {
        Aim(skill);
        var killer = SpawnEnemy(100, 20);
        var answers = new List<string>();
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (_, _) => answers.Add("order");
        SwarmController.OnSwarmReceivedSkillDamage += (_, _, _) => answers.Add("hit");

        Army.SendHitByAttack(
            Army.GetSwarms()[0].GetSwarmId(),
            killer.GetGroupID(),
            400,
            SwarmController.HitByType.Bomb
        );
        // What the killing blow itself raised is dropped, so the list holds what happens after the
        // death.
        answers.Clear();
        arena.Advance(1);
        Tap(killer.GetGroupCenter());
        // A second more than the delay, so that a shot still on its way would have landed.
        arena.Advance(Balancing.Instance.RangeAttackDelay + 1);

        Assert.Empty(answers);
        Assert.All(
            SkillCardController.Instance.GetCurrentSelectedSkillCards(),
            card => Assert.Equal(card.MaxHealth, card.Health)
        );
        Assert.True(Camera.Main!.Size < 40, $"the camera still shows {Camera.Main.Size}"); // the start scene has one
    }

    [Theory]
    [InlineData(RangeAttack)]
    [InlineData(LightningStrike)]
    [InlineData(Teleporter)]
    public void An_enemy_is_hit_where_he_is_aimed_at(ActiveSkillType skill)
    {
        Aim(skill);
        var enemy = SpawnEnemy(60, 20);

        Tap(enemy.GetGroupCenter());
        arena.Advance(Balancing.Instance.RangeAttackDelay + 1);

        // Of 60 soldiers one at least must fall and one at least survive: 60 would mean a miss, 0
        // that nobody was left.
        Assert.InRange(enemy.GetGroupBoidCount(), 1, 59);
    }

    [Theory]
    [InlineData(RangeAttack, "another card")]
    [InlineData(RangeAttack, "the golden goat")]
    [InlineData(LightningStrike, "the golden goat")]
    [InlineData(Teleporter, "the golden goat")]
    [InlineData(Teleporter, "a respawn")]
    public void Whoever_aimed_walks_again_after(ActiveSkillType skill, string end)
    {
        Aim(skill);
        var missions = LiveMissionController.Instance;
        // This case replaces RangeAttack by name, so it fits a row that aims with that skill.
        if (end == "another card")
            Army.QuickEquipActiveSkill(Own(Schild).ID, RangeAttack);
        else if (end == "the golden goat")
        {
            // The mission is ended after a second, so that walking is tested after it and not
            // during it.
            missions.TriggerLiveMission(LiveMissionType.GoldenGoat);
            arena.Advance(1);
            missions.TriggerLiveMission(LiveMissionType.None);
        }
        else
        {
            Army.SendHitByAttack(Army.GetSwarms()[0].GetSwarmId(), 901, 400, SwarmController.HitByType.Bomb);
            Army.Respawn(false, false);
            LogoAnimationCanvas.Instance.FinishCountdown(true);
        }
        arena.Advance(2);
        Tap(Vector3.Zero);

        // Hardly any time has passed since the tap, so an army on its way cannot have arrived. The
        // check relies on the army not standing at the origin beforehand.
        Assert.False(Army.IsSwarmAtTarget());
        var buttons = Scenes.Find<UISkillButtonController>()!.Object.GetAllInChildren<SkillButtonView>();
        // DoesNotContain passes on an empty list, so the buttons are counted first.
        Assert.True(buttons.Count > 1);
        Assert.DoesNotContain(buttons, static button => button.CancelImage.Object.IsActive);
    }

    private SwarmGroupController SpawnEnemy(int soldiers, float x)
    {
        // Shifts the enemy along X towards the middle: with x = 20 an army at X = 50 gets it at
        // 30, one at -50 gets it at -30.
        var position = Army.GetGroupCenter() + new Vector3(Army.GetGroupCenter().X > 0 ? -x : x, 0, 0);
        var enemy = arena.SpawnBotArmy(soldiers, new Vector2(position.X, position.Z));
        TestArena.EndProtection(enemy);
        arena.Advance(0.2);
        return enemy;
    }

    /// <summary>Enters with this skill, and presses its button.</summary>
    private void Aim(ActiveSkillType skill)
    {
        // RangeAttack is one of the two cards already. The other skills come with a hero, and the
        // cast relies on his id having the skill's number.
        Spawn(RangeAttack, Sword, skill == RangeAttack ? Hero.HeroIds.None : (Hero.HeroIds)skill);
        arena.Advance(3);
        TestArena.EndProtection(Army);
        TimeController.Instance.IsGameRunning = true;
        Scenes.Find<UISkillButtonController>()!.InitSkillButtons(true, LiveMissionType.None, true);
        InputController.Instance.AllowInput(true);
        arena.Advance(1);
        Button(skill).UseButton();
        arena.Advance(1);
        // Without this check a test that expects nothing to happen could pass because nobody was
        // aiming.
        Assert.True(Button(skill).View.CancelImage.Object.IsActive);
    }

    private void Tap(Vector3 point)
    {
        // Worked out once for press and release, so that a moving camera does not turn the click
        // into a drag.
        var screenPoint = Camera.Main!.ToScreen(point); // the start scene has one
        World.Current.Input.PressPointer(screenPoint);
        arena.Advance();
        World.Current.Input.ReleasePointer(screenPoint);
        arena.Advance(0.08);
    }
}
