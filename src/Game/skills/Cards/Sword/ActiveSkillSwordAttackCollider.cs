/*
 * Turns the strike events of ActiveSkillSword into a visible swing and a contact shape for one
 * swarm. The usage start winds the sword up; the strike's start then plays the swing and enables
 * the shape for the card's stars, and its end disables it. Contacts in between reach
 * ContactEntered, where the master sends the fights. The effect is shown while the army has a
 * sword card, and it is stopped for the golden goat and for missions that lend a range attack.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>
/// The reach of a swarm's sword. While the sword strikes, the master starts a fight with each swarm in it, even with
/// the army's other swarms.
/// </summary>
public sealed class ActiveSkillSwordAttackCollider : Component, IContactEntered
{
    /// <summary>
    /// Swarms already hit by the current strike; filled on the master only.
    /// </summary>
    private readonly List<int> hitIDs = [];

    public SwarmController CurrentSwarmController { get; set; }
    public ActiveSkillSwordFx SwordAttackFx { get; set; }

    /// <summary>One shape for each number of stars, authored for a reach of 1.</summary>
    public List<ContactShape> ColliderLevels { get; set; } = [];

    /// <summary>
    /// Null if the swarm has no group or the group has no sword skill or card.
    /// </summary>
    private ActiveSkillData? SwordCard =>
        CurrentSwarmController.ParentGroup?.GetActiveSkill(ActiveSkillType.Sword)?.GetActiveSkillData();

    /// <summary>
    /// Activating only shows the sword; the shape stays off until a strike. Deactivating also
    /// restores the size, and Enabled uses that to start from a known state.
    /// </summary>
    public void SetActiveSkillSword(bool isActive, int stars)
    {
        if (isActive)
        {
            SwordAttackFx.Init(stars);
            return;
        }
        EnableCollider(0);
        ResetColliderTransformScale();
        SwordAttackFx.Stop();
    }

    public void ResetColliderTransformScale() => Resize(CurrentSwarmController.SwarmCenter.GetSwarmRadius());

    public void ContactEntered(ContactShape other)
    {
        if (
            !Multiplayer.Client.IsMaster
            || other.Get<SwarmCollider>()?.CurrentSwarmController is not { Object.IsActive: true } swarm
            || swarm == CurrentSwarmController
            || swarm.IsInvincible()
            || hitIDs.Contains(swarm.GetSwarmId())
        )
            return;
        // Noted before the fight is sent, so a swarm that leaves the shape and enters it again is
        // not fought twice in one strike.
        hitIDs.Add(swarm.GetSwarmId());
        // The loss is capped by the enemy's size: with a StrikeDamage of 50, a swarm of 30 loses
        // 30 and one of 80 loses 50. StrikeDamage is used rather than the card, which may be gone
        // before the strike ends.
        if (CurrentSwarmController.ParentGroup is { } army)
            army.SendFightSwarms(
                CurrentSwarmController.GetSwarmId(),
                swarm.GetSwarmId(),
                stunned: true,
                Math.Min(swarm.GetCurrentBoidCount(), army.ActiveSkillSword.StrikeDamage),
                SwarmController.FightType.Sword
            );
    }

    protected override void Enabled()
    {
        Object.Tag = "Swarm";
        // Must come before ShowSword, because it stops the sword effect.
        SetActiveSkillSword(false, 1);
        if (
            SwordCard is not null
            && !CurrentSwarmController.IsGoldenGoat
            && !LiveMissionController.Instance.Rules.LendsRangeAttack
        )
            ShowSword();
        ActiveSkillSword.OnSwordUsageStart += HandleOnSwordUsageStart;
        ActiveSkillSword.OnUseActiveSkillSword += HandleOnUseActiveSkillSword;
        SwarmCenter.OnUpdateSwarmColliderSize += HandleOnUpdateSwarmColliderSize;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
    }

    protected override void Disabled()
    {
        ActiveSkillSword.OnSwordUsageStart -= HandleOnSwordUsageStart;
        ActiveSkillSword.OnUseActiveSkillSword -= HandleOnUseActiveSkillSword;
        SwarmCenter.OnUpdateSwarmColliderSize -= HandleOnUpdateSwarmColliderSize;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
    }

    /// <summary>The parent is scaled to the swarm's radius, and the sword reaches a fixed distance beyond it.</summary>
    private void Resize(float radius)
    {
        // The local scale multiplies the parent's: with a radius of 4 and a SkillSwordAttackRadius
        // of 2, the reach is 6 and the scale 1.5. The radius divides, so it must be above zero.
        // The height keeps its scale.
        float reach = radius + Balancing.Instance.SkillSwordAttackRadius;
        Object.LocalScale = new Vector3(reach / radius, 1, reach / radius);
        SwordAttackFx.Resize(radius, reach);
    }

    /// <summary>0 stars switch all shapes off.</summary>
    private void EnableCollider(int stars)
    {
        // Stars count from 1 and the list from 0, so 2 stars enable only the shape at index 1. A
        // number above the list's length enables none.
        for (int i = 0; i < ColliderLevels.Count; i++)
            ColliderLevels[i].IsEnabled = i + 1 == stars;
    }

    private void ShowSword()
    {
        if (SwordCard is { } card)
            SwordAttackFx.Init(card.Stars);
    }

    private void HandleOnSwordUsageStart(int groupId)
    {
        // The wind-up comes before the strike and leaves the shape off, so it hits nobody.
        if (groupId == CurrentSwarmController.GetGroupId())
            SwordAttackFx.WindUp();
    }

    private void HandleOnUseActiveSkillSword(SwarmController swarm, bool isActive, int stars)
    {
        if (swarm != CurrentSwarmController)
            return;
        // Cleared before the shape is enabled, or swarms hit by the previous strike would be
        // passed over.
        hitIDs.Clear();
        if (isActive)
            SwordAttackFx.PlayAnimation(stars);
        EnableCollider(isActive ? stars : 0);
    }

    private void HandleOnUpdateSwarmColliderSize(int swarmId, float size)
    {
        if (swarmId == CurrentSwarmController.GetSwarmId())
            Resize(size);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        if (LiveMissionController.Instance.Rules.LendsRangeAttack)
            SwordAttackFx.Stop();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) => ShowSword();

    private void HandleOnPlayerBecomeGoldenGoat(int playerId, int oldGoldenGoatId)
    {
        // Each swarm outside the new goat's group shows its sword again if it has a card, which
        // includes those of the former goat.
        if (playerId == CurrentSwarmController.GetGroupId())
            SwordAttackFx.Stop();
        else
            ShowSword();
    }
}
