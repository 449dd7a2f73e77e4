/*
 * Builds armies out of networked objects: one group object, and one swarm object per position.
 * Spawn fills a UnitValues, and Create serializes it into the payload with which each object is
 * created, owned by the local player or by the room. AddPooledSwarms and ChangeHero work on an
 * army that exists already. Spawning needs a joined room, so scenes call it after
 * OfflineRoom.Enter.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Objects;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Armies of a chosen size at chosen positions, for playground scenes and tests.</summary>
public static class ScriptedArmy
{
    /// <summary>Spawns an army on all clients: the local player's, or a room-owned one without AI.</summary>
    public static SwarmGroupController Spawn(
        int id,
        bool isOwn,
        int soldiers,
        params ReadOnlySpan<Vector2> positions
    ) => Spawn(id, isOwn, soldiers, Hero.HeroIds.Vikings_Nurgrim, positions);

    public static SwarmGroupController Spawn(
        int id,
        bool isOwn,
        int soldiers,
        Hero.HeroIds hero,
        params ReadOnlySpan<Vector2> positions
    )
    {
        // The soldiers are split evenly over the positions and the remainder is dropped: 100 at 3
        // positions make 33 each. At least one position is required, or it divides by zero. The
        // hero's skill is that of one star.
        var values = new UnitValues
        {
            OwnerID = id,
            PlayerType = isOwn ? UnitValues.HumanType : UnitValues.BotType,
            BoidCount = (ushort)(soldiers / positions.Length),
            HeroID = (ushort)hero,
            HeroSkillId = (ushort)SkillCardController.Instance.GetHeroSkillDataByHeroId(hero, 1).ID,
            IsActive = true,
            AiDifficulty = AI.AiStrength.None,
        };
        var army = Create(UnitCreator.ArmyTemplate, isOwn, values);
        foreach (var position in positions)
        {
            // Changing the shared values is fine here, as Create has already written the earlier
            // ones to bytes.
            values.SpawnPosition = position;
            Create(UnitCreator.SwarmTemplate, isOwn, values);
        }
        return army.GetRequired<SwarmGroupController>();
    }

    /// <summary>Gives the army the inactive swarms that splits need.</summary>
    public static void AddPooledSwarms(SwarmGroupController army)
    {
        var values = new UnitValues
        {
            OwnerID = army.GetGroupID(),
            PlayerType = army.IsPlayerGroup() ? UnitValues.HumanType : UnitValues.BotType,
        };
        // Fills up to the limit: an army with 1 swarm and a limit of 4 gets 3 more. The count is
        // read once, before the loop, so the new swarms don't shorten it.
        for (int i = army.GetSwarmCount(); i < Core.Balancing.Instance.MaxSplitAmount; i++)
            Create(UnitCreator.SwarmTemplate, army.IsPlayerGroup(), values);
    }

    /// <summary>Replaces the army's hero on this client.</summary>
    public static void ChangeHero(SwarmGroupController army, Hero.HeroIds hero, int stars)
    {
        // What belongs to the old hero goes first, while the army still refers to it; either may
        // be missing. Only then does InitHeroSkill put the new skill in its place.
        army.GroupTerrorGoat.OrNull()?.Deactivate();
        army.GetActiveHeroSkill()?.Destroy();
        army.InitHeroSkill(hero, SkillCardController.Instance.GetHeroSkillDataByHeroId(hero, stars));
        // Off and on again, so that the group hero is set up anew after the change of skill.
        army.SetGroupHero(false);
        army.SetGroupHero(true);
        army.TransferGroupHero();
        army.ReturnToNormalState();
    }

    private static SceneObject Create(string template, bool isOwn, UnitValues values)
    {
        byte[] payload = values.WriteBytes();
        return (
            isOwn
                ? Multiplayer.Create(template, Vector3.Zero, Quaternion.Identity, payload)
                : Multiplayer.CreateForRoom(template, Vector3.Zero, Quaternion.Identity, payload)
        )!; // null only outside a room
    }
}
