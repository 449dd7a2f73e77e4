namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    /// <summary>Begins anew with these values; swarms are never destroyed during a match.</summary>
    public void InitSwarm(UnitValues unitValues, SceneObject? target, bool isActive)
    {
    }

    public void ActivateSwarm(Vector3 direction)
    {
    }

    /// <summary>The swarm's own part of going back into the army's pool.</summary>
    public void DeactivateSwarm()
    {
    }

    /// <summary>Asks the army to take this swarm off the island.</summary>
    public void StopAndDeactivateSwarm(bool isSwarmMerge, HitByType hitByType)
    {
        if (this.Exists() && ParentGroup.Exists())
            ParentGroup.DeactivateSwarm(this, isSwarmMerge, hitByType, false);
    }

    public void SetActiveSkillSwordCollider(bool isActive, int stars) => ActiveSkillSwordAttackCollider.SetActiveSkillSword(isActive, stars);

    /// <summary>Soldiers were added: books their points and tells the others.</summary>
    public void UpdateGroupAndCheckMission(int added, bool updateGroup, LeaderboardController.PointIncreaseSource source)
    {
    }
}
