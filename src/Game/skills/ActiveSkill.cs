namespace Marchwyn.ActiveSkills;

using System.Runtime.CompilerServices;

/// <summary>
/// A skill that an army uses in a match: its record, its state and its cooldown. Every client has a copy, but only the
/// army's owner starts a use.
/// </summary>
public class ActiveSkill : Component
{
    private const float CoolDownCheckSeconds = 0.1f;

    private Routine? coolDownTimer;

    public delegate void OnSkillStateChangedHandler(
        ActiveSkillType activeSkillType,
        ActiveSkillState activeSkillState,
        float activeSkillCoolDown
    );

    /// <summary>Raised for the local player's own skills only.</summary>
    public static event OnSkillStateChangedHandler? OnSkillStateChanged;

    public ActiveSkillState SkillState
    {
        get => HasCard ? StateWithCard : ActiveSkillState.Disable;
        set
        {
            if (StateWithCard == value)
                return;
            StateWithCard = value;
            if (HasCard)
                ReportState(ActiveSkillData);
        }
    }

    /// <summary>
    /// The state as long as the army has a card of this type. It outlasts the card, so that a card that is swapped for
    /// another and back is ready no sooner.
    /// </summary>
    protected ActiveSkillState StateWithCard { get; private set; } = ActiveSkillState.CanUse;

    /// <summary>The army that has the skill.</summary>
    protected SwarmGroupController SwarmGroupController { get; private set; }

    /// <summary>The army's network view.</summary>
    protected NetworkView View { get; private set; }

    /// <summary>Usually the collection's own record, which must not be changed.</summary>
    protected ActiveSkillData ActiveSkillData { get; private set; } = new();

    /// <summary>The length of the next cooldown.</summary>
    protected float CoolDownSeconds { get; set; }

    private bool HasCard => ActiveSkillData.SkillType != ActiveSkillType.None;

    /// <summary>Uses the skill at a target point; without one, an aimed skill starts or stops aiming.</summary>
    public virtual bool UseSkill(object? param) => CanUseSkill();

    public virtual bool CanUseSkill() => SkillState == ActiveSkillState.CanUse && SwarmGroupController.IsAlive();

    public virtual void InitSkillData(ActiveSkillData skillData)
    {
        var state = SkillState;
        ActiveSkillData = skillData;
        CoolDownSeconds = skillData.CoolDown;
        if (SkillState != state)
            ReportState(skillData);
    }

    /// <summary>Removes the skill from the army.</summary>
    public virtual void ResetSkillData()
    {
        var removed = ActiveSkillData;
        SwarmGroupController = Object.GetRequired<SwarmGroupController>();
        ActiveSkillData = new ActiveSkillData { Stars = 1 };
        if (removed.SkillType != ActiveSkillType.None)
            ReportState(removed);
    }

    public virtual void StartCoolDown()
    {
        SkillState = ActiveSkillState.CoolDown;
        coolDownTimer?.Stop();
        coolDownTimer = StartRoutine(RunCoolDown(CoolDownSeconds));
    }

    public virtual void StopCoolDown()
    {
        coolDownTimer?.Stop();
        SkillState = ActiveSkillState.CanUse;
    }

    public ActiveSkillData GetActiveSkillData() => ActiveSkillData;

    [PublicAPI]
    public ActiveSkillState GetActiveSkillState() => SkillState;

    [PublicAPI]
    public int GetSkillId() => ActiveSkillData.ID;

    [PublicAPI]
    public float GetCoolDown() => ActiveSkillData.CoolDown;

    /// <summary>This client controls the army; the master controls the bots.</summary>
    public bool IsMine() => View.IsMine;

    /// <summary>
    /// Wears the local player's card. A card that breaks is taken from the army, so a use does this last.
    /// </summary>
    public void ReduceSkillHealth()
    {
        if (SwarmGroupController.IsMine())
            SkillCardController.Instance.ReduceSkillHealth(ActiveSkillData.ID);
    }

    protected override void Created()
    {
        View = Object.GetRequired<NetworkView>();
        ResetSkillData();
    }

    protected override void Enabled()
    {
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        UISkillButtonController.OnResetSkillButton += HandleOnResetSkillButton;
    }

    protected override void Disabled()
    {
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        UISkillButtonController.OnResetSkillButton -= HandleOnResetSkillButton;
    }

    /// <summary>Whether a remote call may run: an army can only use a skill that it has.</summary>
    protected bool AcceptsCall([CallerMemberName] string method = "")
    {
        if (!HasCard)
            DebugController.LogWarning($"{method} on {Name} is ignored: the army doesn't have the skill");
        return HasCard;
    }

    /// <summary>
    /// Whether the call of a use may run: another player has to wait until the skill is ready. The master uses the bots'.
    /// </summary>
    protected bool AcceptsUse(in MessageInfo info, [CallerMemberName] string method = "")
    {
        if (!AcceptsCall(method))
            return false;
        bool isReady =
            info.Sender.IsLocal
            || !SwarmGroupController.IsPlayerGroup()
            || SwarmGroupController.TryUseSkill(
                method,
                info.SentAt,
                SkillCardController.Instance.GetShortestCoolDown(ActiveSkillData.SkillType)
            );
        if (!isReady)
            DebugController.LogWarning($"{method} on {Name} is ignored: the skill is not ready yet");
        return isReady;
    }

    /// <summary>
    /// For a call that changes the army's state: the golden goat may have passed to the army while it was on its way.
    /// </summary>
    protected bool AcceptsStateChange([CallerMemberName] string method = "") =>
        AcceptsCall(method) && !SwarmGroupController.IsGoldenGoat;

    /// <summary>Slows down the swarms among these that are still in play.</summary>
    protected static void Stun(int[] swarmIds)
    {
        foreach (int id in swarmIds)
            SwarmsController.Instance.GetSwarmControllerOfSwarmId(id)?.GetSlowedDown();
    }

    private void ReportState(ActiveSkillData card)
    {
        if (SwarmGroupController.Exists() && SwarmGroupController.IsMine())
            OnSkillStateChanged?.Invoke(card.SkillType, SkillState, card.CoolDown);
    }

    /// <summary>Counts in real time, like the skill's button.</summary>
    private IEnumerator<Wait> RunCoolDown(float seconds)
    {
        double end = Time.ExactReal + seconds;
        while (Time.ExactReal < end)
            yield return Wait.Seconds(CoolDownCheckSeconds);
        StopCoolDown();
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (afterRespawn)
            HandleOnResetSkillButton();
    }

    /// <summary>The local player has respawned; the others' skills go on cooling down.</summary>
    private void HandleOnResetSkillButton()
    {
        if (SwarmGroupController.IsMine())
            StopCoolDown();
    }
}
