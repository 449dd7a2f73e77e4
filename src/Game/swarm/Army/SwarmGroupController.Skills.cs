namespace Marchwyn.SwarmLogic;

// The army's skill cards and power-ups.
public sealed partial class SwarmGroupController
{
    private const int ArrowFestivalCardId = (int)ActiveSkills.ActiveSkills.RangeAttack_Tier3;

    private readonly SkillLoadout loadout;

    // the components that cards activate, set by the template
    public ActiveSkillRangeAttack ActiveSkillRangeAttack { get; set; }
    public ActiveSkillShield ActiveSkillShield { get; set; }
    public ActiveSkillSplit ActiveSkillSplit { get; set; }
    public ActiveSkillDragon ActiveSkillDragon { get; set; }
    public ActiveSkillSword ActiveSkillSword { get; set; }
    public ActiveSkillSpeed ActiveSkillSpeed { get; set; }

    public PowerUpManager CurrentPowerUpManager { get; private set; }

    internal SkillUses SkillUses { get; } = new();

    /// <summary>Another player's army that struck in its first seconds, when nobody could hurt it yet.</summary>
    internal bool HasStruckAtOnce { get; private set; }

    /// <summary>
    /// Whether another player's skill was ready. All skills of a new army are, so somebody could come, strike and go without
    /// end. While that happens, newcomers have to stay for a moment before they can strike.
    /// </summary>
    internal bool TryUseSkill(string skill, int sentAt, float coolDownSeconds, int parts = 1)
    {
        // the goat comes with its army, and waits
        bool isStrike = isPlayerGroup && skill != UnitCreator.TerrorGoatPref;
        if (isStrike && unchecked(sentAt - CreatedAt) < 1000 * Balancing.Instance.TimeInInvincibleStateAtRespawn)
        {
            HasStruckAtOnce = true;
            if (SwarmsController.Instance.HasFleetingGuests)
                return false;
        }
        return SkillUses.TryUse(skill, sentAt, coolDownSeconds, parts);
    }

    public List<ActiveSkill> GetActiveSkills() => loadout.Skills;

    public ActiveSkill? GetActiveSkill(ActiveSkillType skillType) => loadout.Find(skillType);

    public bool HasActiveSkill(ActiveSkillType skillType, bool temporaryAdded) =>
        loadout.Find(skillType) is { } skill && (!temporaryAdded || skill.GetActiveSkillData().IsTemporaryAdded);

    public bool CanUseSkill(ActiveSkillType skillType) => loadout.Find(skillType)?.CanUseSkill() ?? false;

    /// <summary>The parameter is the target point of an aimed skill.</summary>
    public bool UseActiveSkill(ActiveSkillType skillType, object? param) =>
        loadout.Find(skillType)?.UseSkill(param) ?? false;

    /// <summary>Equips the card on this client.</summary>
    public void InitSkill(ActiveSkillData skillData)
    {
        loadout.Equip(skillData);
        UpdateSwarmBottomSprites();
    }

    /// <summary>Swaps a card during the match, on all clients.</summary>
    public void QuickEquipActiveSkill(int skillID, ActiveSkillType skillTypeToReplace)
    {
        if (TutorialController.Instance.IsInTutorial)
            RequestQuickEquipActiveSkill(skillID, (int)skillTypeToReplace, groupID);
        else
            view.Call(
                nameof(RequestQuickEquipActiveSkill),
                CallTarget.AllThroughServer,
                skillID,
                (int)skillTypeToReplace,
                groupID
            );
    }

    /// <summary>Removes a broken card from the local player's army, on all clients.</summary>
    public void HandleOnSkillCardBroken(ActiveSkillData? activeSkillData)
    {
        if (activeSkillData is not null && IsMine())
            SendSkillCardBroken(activeSkillData);
    }

    public void SendSkillCardBroken(ActiveSkillData activeSkillData) =>
        view.Call(nameof(RemoveActiveSkill), CallTarget.AllThroughServer, (byte)activeSkillData.SkillType);

    /// <summary>A mission may lend every army a range attack; its end restores the cards from before.</summary>
    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
        if (LiveMissionController.Instance.GetRules(liveMissionType).LendsRangeAttack)
            LendArrowFestivalCard();
        else
            ReturnArrowFestivalCard();
    }

    public void UpdateSwarmBottomSprites()
    {
        foreach (var swarm in swarms)
            swarm.SwarmBottom.SetBottomSprite(loadout.Skills);
    }

    public void SetActiveSkillFX(ActiveSkillType effectType, bool isActive)
    {
        foreach (var swarm in swarms)
            swarm.SetActiveSkillFx(effectType, isActive);
    }

    public void UpdateSkillSwordCollider(bool activate, int stars)
    {
        foreach (var swarm in swarms)
            swarm.SetActiveSkillSwordCollider(activate, stars);
    }

    /// <summary>Uses the power-up that the army holds.</summary>
    public void SendUsePowerUp()
    {
        var held = CurrentPowerUpManager.CurrentPowerUpType;
        // a bomb is a network object of its own, so only the other power-ups need a remote call
        if (held == PowerUp.PowerUpType.Bomb)
        {
            StartDropBomb(GetBombDropPointBehindSwarms());
            CurrentPowerUpManager.UsePowerUp(held);
        }
        else if (held != PowerUp.PowerUpType.None)
            networkSwarmGroup.SendPowerUpUsed(held);
        AiVision.OrNull()?.SetAiActionCooldown(AiVision.AiAction.PowerUp, 1);
    }

    /// <summary>Uses a power-up of this type. A bomb is a live mission's, and leaves the held power-up.</summary>
    public void SendUsePowerUp(PowerUp.PowerUpType powerUpType)
    {
        if (powerUpType != PowerUp.PowerUpType.Bomb)
        {
            networkSwarmGroup.SendPowerUpUsed(powerUpType);
            return;
        }
        StartDropBomb(GetBombDropPointBehindSwarms());
        CurrentPowerUpManager.UseFreePowerUp(PowerUp.PowerUpType.Bomb);
    }

    public void RequestPowerUpUsed(PowerUp.PowerUpType powerUpType)
    {
        CurrentPowerUpManager.UsePowerUp(powerUpType);
        float seconds =
            powerUpType == PowerUp.PowerUpType.BoidMagnet
                ? Balancing.Instance.PowerUpBoidMagnetDuration
                : CurrentPowerUpManager.GetPowerUpTimeLeft(powerUpType);
        foreach (var swarm in swarms.ToArray())
        {
            swarm.SetPowerUpFx(powerUpType, seconds);
            if (powerUpType == PowerUp.PowerUpType.PowerStar)
            {
                swarm.SetPowerStar(Balancing.Instance.PowerUpStarDuration);
                UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
            }
            else if (powerUpType == PowerUp.PowerUpType.BoidMagnet)
                swarm.AddBoidsFromMercenary(
                    Balancing.Instance.PowerUpBoidMagnetBoidCount / swarms.Count,
                    [Vector3.Zero],
                    false,
                    true
                );
        }
    }

    public void StartDropBomb(Vector3 targetPos)
    {
        var balancing = Balancing.Instance;
        UnitCreator.Instance.CreateBombImpactZone(
            targetPos,
            balancing.PowerUpBombDamage,
            balancing.PowerUpBombDamageImpactRadius,
            balancing.PowerUpBombTimeTillArmed,
            groupID
        );
    }

    /// <summary>One army radius behind the army, or behind its rearmost swarm when there are several.</summary>
    public Vector3 GetBombDropPointBehindSwarms()
    {
        var heading = GetSwarmDirection();
        return swarms.RearPosition(GetGroupCenter(), heading) - heading * GetWholeSwarmGroupRadius();
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestQuickEquipActiveSkill(int skillID, int skillTypeToReplace, int id)
    {
        InitSkill(SkillCardController.Instance.GetSkillDataById(skillID));
        if (id != groupID || !IsMine())
            return;
        ActiveSkillSword.BookWear();
        SkillCardController.Instance.ReplaceSkillFromSelection((ActiveSkillType)skillTypeToReplace, skillID);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RemoveActiveSkill(byte skillType)
    {
        if (loadout.Remove((ActiveSkillType)skillType))
            UpdateSwarmBottomSprites();
    }

    private ActiveSkill? GetSkillComponent(ActiveSkillType skillType) =>
        skillType == ActiveSkillType.None ? null
        : SkillCardKind.Find(skillType) is { } kind ? kind.GetSkill(Object)
        : throw new ArgumentOutOfRangeException(nameof(skillType), skillType, "not a skill card's type");

    private void LendArrowFestivalCard()
    {
        bool isLent = loadout.Lend(SkillCardController.Instance.GetSkillDataById(ArrowFestivalCardId));
        // the festival's cooldowns are far shorter than the one that may be running, of whichever card
        ActiveSkillRangeAttack.StopCoolDown();
        if (!isLent)
            return;
        UpdateSwarmBottomSprites();
        foreach (var swarm in swarms)
            swarm.CheckSpecialBoids(swarm.GetSwarmStrength());
    }

    private void ReturnArrowFestivalCard()
    {
        if (loadout.RestoreReplacedCard())
            UpdateSwarmBottomSprites();
        else if (HasActiveSkill(ActiveSkillType.RangeAttack, true))
        {
            HasCatapult = false;
            RemoveActiveSkill((byte)ActiveSkillType.RangeAttack);
            foreach (var swarm in swarms)
                swarm.RemoveSpecialBoid(Boid.BoidType.Catapult);
        }
    }

    /// <summary>Neither a dead army nor the golden goat shoots at its player's next click.</summary>
    private void CancelAiming()
    {
        ActiveSkillRangeAttack.CancelAiming();
        (hero.Skill.OrNull() as AimedSkill)?.CancelAiming();
    }

    /// <summary>Switches the sword colliders of an army that has the sword card.</summary>
    private void SetSwordsActive(bool active)
    {
        if (loadout.Find(ActiveSkillType.Sword) is { } sword)
            UpdateSkillSwordCollider(active, sword.GetActiveSkillData().Stars);
    }
}
