/*
 * Lets a tester pick a skill or power-up by key and see it used between two armies. Begin enters
 * an offline arena and spawns the player's army; Frame reads the keys, keeps the choice in fields
 * and, on U or V, starts Stage in place of whatever routine still runs. Stage spawns a fresh
 * enemy, resets both armies, equips the user, lets him approach and triggers the skill. Skills
 * that are left behind for a pursuer go through Chase instead. The choice is read while Stage
 * runs, so a key pressed meanwhile affects it.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.ConquerObject;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Stages one skill at a time, with the player's army as its user or as its victim.</summary>
public sealed class SkillScene : Component
{
    private const float SetUpSeconds = 1;
    private const float ApproachSeconds = 0.7f;
    private const float AftermathSeconds = 3;

    private static readonly Vector2 Home = new(-14, 4);

    // for the number keys, and for the function keys
    private static readonly List<ActiveSkillType> Cards = SkillCardController.SkillList;
    /// <summary>
    /// The hero skills are the values from WildStrike on; IsHeroSkill draws the same line, and
    /// Equip casts them to hero ids, so the two enums must agree in these numbers.
    /// </summary>
    private static readonly List<ActiveSkillType> Heroes =
    [
        .. Enum.GetValues<ActiveSkillType>().Where(static type => type >= ActiveSkillType.WildStrike),
    ];

    /// <summary>
    /// Null until Begin has spawned it; Frame ignores U and V until then.
    /// </summary>
    private SwarmGroupController? player;
    private SwarmGroupController? enemy;
    private ActiveSkillType skill = ActiveSkillType.RangeAttack;
    /// <summary>
    /// The default means that the skill is staged; any other value takes precedence over it.
    /// </summary>
    private PowerUp.PowerUpType powerUp;
    private int stars = 1;
    /// <summary>
    /// Raised before use, so the first enemy is 901 and each later one has an id of its own.
    /// </summary>
    private int lastEnemyId = 900;

    public string Arena { get; set; }
    public Text Label { get; set; }

    /// <summary>The soldiers of either army.</summary>
    public int Soldiers { get; set; } = 100;

    private bool IsHeroSkill => skill >= ActiveSkillType.WildStrike;

    /// <summary>The gap between the armies' centres when a skill is staged.</summary>
    private float Distance => skill is ActiveSkillType.Sword or ActiveSkillType.Schild ? 47 : 58;

    protected override void Started() => StartRoutine(Begin());

    protected override void Frame()
    {
        var input = World.Current.Input;
        for (int i = 0; i < Cards.Count; i++)
            if (input.WasKeyPressed($"{i + 1}"))
                (skill, powerUp) = (Cards[i], default);
        for (int i = 0; i < Heroes.Count; i++)
            if (input.WasKeyPressed($"F{i + 1}"))
                (skill, powerUp) = (Heroes[i], default);
        // Goes from none to 1, 2, 3 and back to 1; only picking a skill returns to none.
        if (input.WasKeyPressed("p"))
            powerUp = (PowerUp.PowerUpType)((int)powerUp % 3 + 1);
        // Runs through 1 to 4 and starts over; heroes are capped at 3 in Equip.
        if (input.WasKeyPressed("s"))
            stars = stars % 4 + 1;
        Label.Value =
            (powerUp == default ? $"{skill}, {stars} stars." : $"{powerUp}.")
            + $"  1-{Cards.Count} card, F1-F{Heroes.Count} hero, P power-up, S stars, U use it, V be its victim";
        bool isUser = input.WasKeyPressed("u");
        if (player is null || !(isUser || input.WasKeyPressed("v")))
            return;
        // An unfinished staging would go on giving orders to the same armies. Begin can't be cut
        // short by this, since it has no wait left once the player is set.
        StopRoutines();
        StartRoutine(Stage(player, isUser));
    }

    private IEnumerator<Wait> Begin()
    {
        yield return StartRoutine(OfflineRoom.Enter(Arena));
        SwarmSpawnController.Instance.SpawnBots = false;
        player = ScriptedArmy.Spawn(Multiplayer.Client.LocalPlayer.Actor, true, Soldiers, Home);
        ScriptedArmy.AddPooledSwarms(player);
        InputController.Instance.AllowInput(true);
    }

    private IEnumerator<Wait> Stage(SwarmGroupController own, bool isUser)
    {
        var other = SpawnEnemy();
        var (user, victim) = isUser ? (own, other) : (other, own);
        Restore(own);
        Restore(other);
        Equip(user);
        // The last staging may have moved the player's army, and the enemy's place is reckoned
        // from Home, so the gap is right only after this jump.
        own.GetSwarms().FirstOrDefault()?.TeleportToPoint(Helpers.Vector2ToVector3(Home), 0, 0);
        yield return Wait.Seconds(SetUpSeconds);

        user.MoveToPoint(victim.GetGroupCenter());
        yield return Wait.Seconds(ApproachSeconds);

        // The bomb and the poison cloud work on whoever comes after the user, so they need a
        // chase, not an attack.
        if (powerUp == PowerUp.PowerUpType.Bomb || (powerUp == default && skill == ActiveSkillType.PoisonCloud))
        {
            yield return StartRoutine(Chase(user, victim));
            yield break;
        }
        // A power-up goes first, then a hero skill, then a card. Hero skills aim at the victim's
        // centre, except that the teleporter gets a point 45% of the way there and the goat no
        // target.
        if (powerUp != default)
            user.SendUsePowerUp(powerUp);
        else if (IsHeroSkill)
            user.UseHeroSkill(
                skill == ActiveSkillType.TerrorGoat
                    ? null
                    : Vector3.Lerp(
                        user.GetGroupCenter(),
                        victim.GetGroupCenter(),
                        skill == ActiveSkillType.Teleporter ? 0.45f : 1
                    )
            );
        else if (isUser && skill == ActiveSkillType.RangeAttack)
            user.UseActiveSkill(skill, null); // the player aims, and fires with a tap
        else
            user.UseActiveSkill(skill, victim.GetGroupCenter());
        if (skill is not (ActiveSkillType.RangeAttack or ActiveSkillType.Dragon or ActiveSkillType.Sword))
            yield return Wait.Seconds(AftermathSeconds);
        user.MoveToSwarmCenter(user.GetGroupCenter());
    }

    /// <summary>The user flees, and the victim runs into what he leaves behind.</summary>
    private IEnumerator<Wait> Chase(SwarmGroupController user, SwarmGroupController victim)
    {
        var start = user.GetGroupCenter();
        // Mirrors the victim's position at the user's own, which is straight away from him: with
        // the user at x = 0 and the victim at 40, the goal is -40.
        user.MoveToPoint(2 * start - victim.GetGroupCenter());
        victim.MoveToSwarmCenter(start);
        yield return Wait.Seconds(ApproachSeconds);

        // Stage comes here only with the bomb or the poison cloud, so without a power-up it is the
        // latter, a hero skill.
        if (powerUp == default)
            user.UseHeroSkill(null);
        else
            user.SendUsePowerUp(powerUp);
        yield return Wait.Seconds(AftermathSeconds);

        user.MoveToSwarmCenter(user.GetGroupCenter());
    }

    private SwarmGroupController SpawnEnemy()
    {
        // The first staging has no enemy to remove yet.
        if (enemy.Exists())
            Multiplayer.Destroy(enemy.Object);
        // Stands to the right of Home at the same height on the map: with a gap of 58 at (44, 4),
        // with 47 at (33, 4).
        enemy = ScriptedArmy.Spawn(++lastEnemyId, false, Soldiers, Home + new Vector2(Distance, 0));
        ScriptedArmy.AddPooledSwarms(enemy);
        return enemy;
    }

    /// <summary>Makes the army one unprotected swarm of the usual size, without cards.</summary>
    private void Restore(SwarmGroupController army)
    {
        army.RefreshSkillsForOtherPlayer(0, 0);
        army.ActiveSkillSpeed.DeActivateSpeed();
        // Works on a copy, so that merging can't disturb the loop below. An army without swarms is
        // left as it is.
        if (army.GetSwarms().ToArray() is not [var first, .. var others])
            return;
        foreach (var swarm in others)
            army.FinishMergeSwarms(first, swarm);
        // Set after the merges, so that soldiers gained from the other swarms don't add to the
        // usual size.
        first.BoidCount = Soldiers;
        first.CheckVisibleBoidCount(true);
        first.StopSpeedUp();
        first.ActivateShield(0);
        first.CurrentSubSwarmState = SwarmController.SubSwarmState.Normal;
    }

    private void Equip(SwarmGroupController army)
    {
        var collection = SkillCardController.Instance;
        if (!IsHeroSkill)
        {
            // A card with this skill and star count must exist, or Last throws; if several match,
            // the last one is taken.
            army.InitSkill(collection.GetAllSkillDatas().Last(card => card.SkillType == skill && card.Stars == stars));
            army.GetActiveSkill(skill)?.StopCoolDown();
            return;
        }
        ScriptedArmy.ChangeHero(army, (Hero.HeroIds)skill, Math.Min(stars, 3));
    }
}
