/*
 * Turns swarm events into a short text and an animator trigger. The handlers filter events to the
 * badge's own swarm, or to the local player's group if it has none, and end in SetFeedback or
 * ResetFeedback. LastIngameFeedback and isAnyTriggerActive hold what is showing and decide whether
 * a newcomer may replace it. The class itself subscribes just to OnShowHideSwarm, in Register; the
 * other public handlers rely on their callers.
 */
namespace Marchwyn.UI;

using Feedback = Marchwyn.Core.Enums.UIIngameFeedback;

/// <summary>
/// A badge that names a situation, such as aiming or hiding: that of the swarm above it in the hierarchy, or else
/// that of the local army. A feedback with a lower value replaces one with a higher value.
/// </summary>
public sealed class IngameGameFeedback : Component
{
    private const string IdleState = "GameStats_Idle_Anim";
    private const float HeroAbilitySeconds = 2;

    /// <summary>
    /// Null means that the badge speaks for the local army, which changes how the handlers filter
    /// their events.
    /// </summary>
    private SwarmController? currentSwarmController;
    private bool isAnyTriggerActive;

    public Animator AnimatorFeedback { get; set; }
    public Text? TextFeedback { get; set; }

    public Feedback LastIngameFeedback { get; private set; } = Feedback.Idle;

    /// <param name="param">The effect, which the feedback of a hero's skill needs.</param>
    public void SetFeedback(Feedback ingameFeedback, Enums.EffectType? param = null)
    {
        // An equal value is refused too, so repeating the current feedback doesn't restart its
        // animation. Once reset, the flag is false and any value is accepted.
        if (isAnyTriggerActive && ingameFeedback >= LastIngameFeedback)
            return;
        bool isHeroSkill = ingameFeedback is Feedback.HeroRangeAttack or Feedback.HeroAbility;
        if (isHeroSkill && param is null)
            return;
        // Enum names become part of the text keys and triggers, so renaming a member changes both:
        // RangeAttack gives "Feedback.RangeAttack" and "StartRangeAttack". The conquer feedbacks
        // share one trigger by their range of values, which ties it to the enum's order.
        SetFeedback(
            isHeroSkill ? $"EffectType.{param}" : $"Feedback.{ingameFeedback}",
            ingameFeedback switch
            {
                Feedback.HeroRangeAttack => "StartHeroRangeSkill",
                Feedback.HeroAbility => "StartHeroSkill",
                >= Feedback.ConquerBuffSuccessful and <= Feedback.ConquerTreasure => "StartConquer",
                _ => $"Start{ingameFeedback}",
            }
        );
        LastIngameFeedback = ingameFeedback;
    }

    /// <summary>Ends the feedback, unless another one has replaced it.</summary>
    public void ResetFeedback(Feedback ingameFeedback)
    {
        // A late reset must not end a newer feedback: if another value has replaced HeroAbility
        // within its two seconds, the delayed reset stops here.
        if (ingameFeedback != LastIngameFeedback || AnimatorFeedback.StateName == IdleState)
            return;
        // This call sets isAnyTriggerActive, so the flag has to be cleared after it, not before.
        SetFeedback("", "StartIdle");
        (LastIngameFeedback, isAnyTriggerActive) = (Feedback.Idle, false);
    }

    [PublicAPI]
    public void RegisterSwarm(SwarmController swarmController)
    {
        currentSwarmController = swarmController;
        Register();
    }

    /// <summary>
    /// Removing the handler before adding it leaves a single subscription however often this runs.
    /// The state starts afresh without triggering the animator.
    /// </summary>
    public void Register()
    {
        // pooled swarms register again each time they are created
        SwarmController.OnShowHideSwarm -= HandleOnShowHideSwarm;
        SwarmController.OnShowHideSwarm += HandleOnShowHideSwarm;
        (LastIngameFeedback, isAnyTriggerActive) = (Feedback.Idle, false);
    }

    [PublicAPI]
    public void HandleOnSwarmCreated(SwarmController swarmController, UnitValues unitvalues)
    {
        if (swarmController == currentSwarmController)
            Register();
    }

    public void HandleOnShowHideSwarm(SwarmController swarm, bool isHidden)
    {
        if (swarm == currentSwarmController)
            Switch(Feedback.Invisible, isHidden);
    }

    [PublicAPI]
    public void HandleOnInvulnerable(SwarmController swarm, bool isInvicible)
    {
        // A badge without a swarm checks ownership on the swarm itself, since this event carries
        // no flags for it.
        if (currentSwarmController is null ? swarm.IsMine() && swarm.IsPlayerSwarm() : swarm == currentSwarmController)
            Switch(Feedback.Invulnerable, isInvicible);
    }

    [PublicAPI]
    public void HandleOnHeroAbilityUsed(Enums.EffectType ability, int groupID, bool isMine, bool isPlayerGroup)
    {
        if (!Matches(groupID, isMine, isPlayerGroup))
            return;
        SetFeedback(Feedback.HeroAbility, ability);
        // This is scheduled even if SetFeedback refused the ability; the comparison in
        // ResetFeedback then leaves the other feedback alone.
        CallLater(nameof(ResetHeroAbility), HeroAbilitySeconds);
    }

    [PublicAPI]
    public void HandleOnHeroRangeAttackInitialized(Vector3 origin, bool isMine, bool isPlayerGroup)
    {
        // The event brings no group ID to compare, so a badge that belongs to a swarm ignores it.
        if (currentSwarmController is null && isMine && isPlayerGroup)
            SetFeedback(Feedback.HeroRangeAttack, Enums.EffectType.LightningStrike);
    }

    public void HandleOnHeroRangeAttackAborted(int groupID, bool isMine, bool isPlayerGroup)
    {
        if (Matches(groupID, isMine, isPlayerGroup))
            ResetFeedback(Feedback.HeroRangeAttack);
    }

    [PublicAPI]
    public void HandleOnHeroRangeAttackFired(Vector3 origin, int groupID, bool isMine, bool isPlayerGroup) =>
        HandleOnHeroRangeAttackAborted(groupID, isMine, isPlayerGroup);

    [PublicAPI]
    public void HandleOnRangeAttackInitialized(int groupID, bool isMine, bool isPlayerGroup)
    {
        if (Matches(groupID, isMine, isPlayerGroup))
            SetFeedback(Feedback.RangeAttack);
    }

    public void HandleOnRangeAttackAborted(int groupID, bool isMine, bool isPlayerGroup)
    {
        if (Matches(groupID, isMine, isPlayerGroup))
            ResetFeedback(Feedback.RangeAttack);
    }

    [PublicAPI]
    public void HandleOnRangeAttackFired(Vector3 target, int groupID, bool isMine, bool isPlayerGroup) =>
        HandleOnRangeAttackAborted(groupID, isMine, isPlayerGroup);

    protected override void Created()
    {
        // A badge inside a swarm doesn't register here, but in RegisterSwarm or
        // HandleOnSwarmCreated.
        currentSwarmController = GetInParents<SwarmController>();
        if (currentSwarmController is null)
            Register();
    }

    /// <summary>
    /// Passing the current feedback makes the comparison in ResetFeedback succeed, so whatever is
    /// showing ends.
    /// </summary>
    protected override void AppPaused(bool paused) => ResetFeedback(LastIngameFeedback);

    protected override void Destroyed() => SwarmController.OnShowHideSwarm -= HandleOnShowHideSwarm;

    /// <summary>
    /// With a swarm, the group ID alone decides and the two flags are ignored. A swarm without a
    /// group matches nothing, because null equals no ID.
    /// </summary>
    private bool Matches(int groupId, bool isMine, bool isPlayerGroup) =>
        currentSwarmController is null
            ? isMine && isPlayerGroup
            : currentSwarmController.ParentGroup.OrNull()?.GetGroupID() == groupId;

    private void Switch(Feedback feedback, bool isOn)
    {
        if (isOn)
            SetFeedback(feedback);
        else
            ResetFeedback(feedback);
    }

    private void SetFeedback(string term, string trigger)
    {
        // Before the animator is initialised, text and flag stay unchanged, so a feedback recorded
        // then blocks no later one.
        if (!AnimatorFeedback.IsInitialised)
            return;
        TextFeedback?.Value = term.Length == 0 ? "" : Helpers.GetLocalizedString(term);
        AnimatorFeedback.SetTrigger(trigger);
        isAnyTriggerActive = true;
    }

    private void ResetHeroAbility() => ResetFeedback(Feedback.HeroAbility);
}
