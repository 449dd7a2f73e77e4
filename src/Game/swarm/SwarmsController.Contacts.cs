/*
 * Handles the contact of two swarms, from the touch to the order to fight. StartSwarmCollision
 * drops the duplicate report, then calls MeetProtected if either swarm is invincible, else Decide.
 * Decide handles the blow's effect on each client, but only the master goes on to compare levels
 * and pick a winner. Fight then sends the result through the winner's army, unless a shield of the
 * loser takes the blow.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>What follows when swarms touch. All clients notice it; the master decides who wins.</summary>
public sealed partial class SwarmsController
{
    /// <summary>Nobody has a higher level than a swarm under the power star.</summary>
    private const int LevelOfPowerStar = 10_000;
    /// <summary>
    /// Stands where HurtByShield passes its damage; that is above 0 by its own check, so the two
    /// can't be confused.
    /// </summary>
    private const int NoOverride = -1;

    public void StartSwarmCollision(SwarmCollider swarmCollider1, SwarmCollider swarmCollider2)
    {
        var (swarm1, swarm2) = (swarmCollider1.CurrentSwarmController, swarmCollider2.CurrentSwarmController);
        KeepApart(swarm1, swarm2);

        // both report the contact: only the one of the lower army counts
        if (!swarm1.ParentGroup.Exists() || !swarm2.ParentGroup.Exists() || swarm1.GetGroupId() >= swarm2.GetGroupId())
            return;
        // From here on both armies exist and differ, which the code below relies on: of armies 3
        // and 7 only the report (3, 7) gets here, and two swarms of one army don't.
        if (swarm1.IsInvincible() || swarm2.IsInvincible())
            MeetProtected(swarm1, swarm2);
        else
            Decide(new SwarmCollision(swarmCollider1, swarmCollider2));
    }

    public void TransferBoidsFromSwarmToSwarm(SwarmCollider winner, SwarmCollider loser, bool stunned) =>
        GetSwarmGroupByID(winner.CurrentSwarmController.GetGroupId())
            ?.SendFightSwarms(
                winner.CurrentSwarmController.GetSwarmId(),
                loser.CurrentSwarmController.GetSwarmId(),
                stunned,
                NoOverride,
                FightType.Direct
            );

    /// <summary>Nobody fights, but a hero's shield may hurt whoever runs into it.</summary>
    private static void MeetProtected(SwarmController swarm1, SwarmController swarm2)
    {
        // Comes before the master check, as the mission is counted on the client that owns the
        // swarm.
        if (
            swarm1.IsPlayerSwarm()
            && swarm1.IsMine()
            && swarm1.ParentGroup!.CurrentActiveHeroEffectType == Enums.EffectType.ProtectiveShield
        ) // both have an army here
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.DefendWithBjornHeroSkill, 1);
        if (!Multiplayer.Client.IsMaster)
            return;
        // Called both ways, as either may carry the shield; when both are invincible, neither is
        // hurt.
        HurtByShield(swarm1, swarm2);
        HurtByShield(swarm2, swarm1);
    }

    private static void HurtByShield(SwarmController shielded, SwarmController other)
    {
        if (
            shielded.IsInvincible()
            && shielded.IsInvincibleWithProtectiveShield
            && !other.IsInvincible()
            && shielded.ParentGroup.Exists()
            && shielded.ParentGroup.HeroSkillData is { SkillType: ActiveSkillType.ProtectiveShield, Damage: > 0 } skill
        )
            shielded.ParentGroup.SendFightSwarms(
                shielded.GetSwarmId(),
                other.GetSwarmId(),
                true,
                skill.Damage,
                FightType.Direct
            );
    }

    private void Decide(SwarmCollision collision)
    {
        var (swarm1, swarm2) = (
            collision.SwarmCollider1.CurrentSwarmController,
            collision.SwarmCollider2.CurrentSwarmController
        );
        // With a radius of 2 and the other swarm 10 away along X, the point lies 2 along X from
        // the centre; if both stand on the same spot, it is the centre itself.
        var point = ContactPoint(swarm1, swarm2.GetSwarmPosition());
        ShowBlow(point);
        if (!Multiplayer.Client.IsMaster || HasMastersId(swarm1) || HasMastersId(swarm2))
            return;
        // Raised before the winner is known, so also for a draw.
        OnEnemyArmyCollision?.Invoke(swarm1, swarm2, point);

        // A golden goat goes ahead of the levels, and if both are one, swarm1's army sends. Equal
        // levels, as with two power stars, match no branch, so no fight follows.
        if (swarm1.IsGoldenGoat)
            swarm1.ParentGroup!.SendGoldenGoatCollision(swarm1.GetGroupId(), swarm2.GetGroupId()); // both have an army here
        else if (swarm2.IsGoldenGoat)
            swarm2.ParentGroup!.SendGoldenGoatCollision(swarm2.GetGroupId(), swarm1.GetGroupId());
        else if (LevelInFight(swarm1) > LevelInFight(swarm2))
            Fight(collision.SwarmCollider1, collision.SwarmCollider2);
        else if (LevelInFight(swarm1) < LevelInFight(swarm2))
            Fight(collision.SwarmCollider2, collision.SwarmCollider1);
    }

    private void Fight(SwarmCollider winner, SwarmCollider loser)
    {
        var swarm = loser.CurrentSwarmController;
        // While the loser has a shield up, no soldiers are transferred; the shield pays instead.
        if (!swarm.IsAnyShieldActive())
        {
            TransferBoidsFromSwarmToSwarm(winner, loser, false);
            return;
        }
        swarm.StartFight(true, false, FightType.Direct);
        swarm.RemoveShield(-1);
    }

    private static int LevelInFight(SwarmController swarm) =>
        swarm.CurrentSubSwarmState == SubSwarmState.PowerStar ? LevelOfPowerStar : swarm.GetSwarmStrength();

    /// <summary>A bot's army whose id is that of a player isn't what it says.</summary>
    private static bool HasMastersId(SwarmController swarm) =>
        !swarm.ParentGroup!.IsPlayerGroup() && swarm.GetGroupId() == Multiplayer.Client.LocalPlayer.Actor; // both have an army here

    /// <summary>On the swarm's rim, towards the other one.</summary>
    private static Vector3 ContactPoint(SwarmController swarm, Vector3 other) =>
        swarm.GetSwarmPosition() + (other - swarm.GetSwarmPosition()).NormalizedOrZero() * swarm.GetRadius();

    private void ShowBlow(Vector3 point)
    {
        // The screen test comes first, so that no effect is taken from the pool for a blow off
        // screen.
        if (
            !Helpers.EventOnScreen(point)
            || FXPool.Instance.GetPooledObject(FXPool.PoolType.CollisionFx) is not { } blow
        )
            return;
        // Attached to this controller's object and not to a swarm, so that neither carries the
        // blow away.
        blow.SetParent(Object);
        blow.LocalScale = Vector3.One;
        blow.LocalRotation = Quaternion.Identity;
        blow.Position = point;
        blow.SetActive(true);
    }
}
