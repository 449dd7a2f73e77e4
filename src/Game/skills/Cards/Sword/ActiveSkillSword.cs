namespace Marchwyn.ActiveSkills;

/// <summary>Arms every swarm with a sword, which wins a fight against each swarm that its swing reaches.</summary>
public sealed class ActiveSkillSword : ActiveSkill
{
    private const float WindUpSeconds = 0.2f;
    private const float WindowSeconds = 0.5f;

    public delegate void OnUseActiveSkillSwordHandler(SwarmController swarm, bool isActive, int level);

    /// <summary>A swarm's sword starts or stops striking; the level is the card's stars.</summary>
    public static event OnUseActiveSkillSwordHandler? OnUseActiveSkillSword;

    public delegate void OnSwordUsageStartHandler(int groupId);

    public static event OnSwordUsageStartHandler? OnSwordUsageStart;

    private Routine? strike;
    private bool isWearDue;

    /// <summary>Of the latest strike, whose card the army may have lost since.</summary>
    internal int StrikeDamage { get; private set; }

    [PublicAPI]
    public int GetActiveSkillStars() => ActiveSkillData.Stars;

    public override void InitSkillData(ActiveSkillData skillData)
    {
        base.InitSkillData(skillData);
        if (!SwarmGroupController.IsGoldenGoat)
            SwarmGroupController.UpdateSkillSwordCollider(true, skillData.Stars);
    }

    public override void ResetSkillData()
    {
        base.ResetSkillData();
        if (strike is not { IsDone: false })
            SwarmGroupController.UpdateSkillSwordCollider(false, 1);
    }

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        View.Call(nameof(RequestOnActivateSwordAttack), CallTarget.All);
        return true;
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnActivateSwordAttack(MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        strike = StartRoutine(StartSwordAttack());
        StartCoolDown();
    }

    /// <summary>Wears the card for the strike that runs. A swap does it early, because only equipped cards wear.</summary>
    internal void BookWear()
    {
        if (!isWearDue)
            return;
        isWearDue = false;
        ReduceSkillHealth();
    }

    /// <summary>Runs to its end, also if the card is swapped meanwhile.</summary>
    private IEnumerator<Wait> StartSwordAttack()
    {
        var card = ActiveSkillData;
        StrikeDamage = card.Damage;
        isWearDue = true;
        OnSwordUsageStart?.Invoke(SwarmGroupController.GetGroupID());
        yield return Wait.Seconds(WindUpSeconds);

        foreach (var swarm in SwarmGroupController.GetSwarms())
        {
            OnUseActiveSkillSword?.Invoke(swarm, true, card.Stars);
            if (card.IsEpicSkill())
                FXPool.SpawnAt(GetEpicEffect(swarm.GetSwarmStrength()), swarm.GetSwarmPosition());
        }
        yield return Wait.Seconds(WindowSeconds);

        foreach (var swarm in SwarmGroupController.GetSwarms())
            OnUseActiveSkillSword?.Invoke(swarm, false, card.Stars);
        BookWear();
        if (SkillState == ActiveSkillState.Disable)
            SwarmGroupController.UpdateSkillSwordCollider(false, 1);
    }

    private static FXPool.PoolType GetEpicEffect(int swarmLevel) =>
        swarmLevel switch
        {
            >= 7 => FXPool.PoolType.SwordStep3Epic,
            >= 4 => FXPool.PoolType.SwordStep2Epic,
            _ => FXPool.PoolType.SwordStep1Epic,
        };
}
