/*
 * Holds the tasks that write and test a bot's strategy, state and evasive mode. State and evasive
 * mode live in two places, a shared variable of the tree and the AiVision, and the setters here
 * write both. IsAiState and IsDoingEvasiveMovement read only the AiVision, so code that changes
 * just the shared variable doesn't affect them. The setters succeed even without an AiVision, in
 * which case only the shared variable changes.
 */
namespace Marchwyn.AI;

/// <summary>Chooses the recruiting strategy while the army is weak.</summary>
public sealed class ActionChooseStrategy : ArmyAction
{
    public SharedInt Strategy { get; set; } = new();
    public int WeakGroupStrength { get; set; }

    protected override bool Execute(SwarmGroupController army)
    {
        // A stronger army keeps the strategy it had, and the task still succeeds. With
        // WeakGroupStrength 5, a strength of 4 switches to recruiting and a strength of 5 changes
        // nothing.
        if (army.GetGroupStrength() < WeakGroupStrength)
            Strategy.Value = (int)AiStrategy.RecruitSoldiers;
        return true;
    }
}

/// <summary>Sets the bot's state from another variable.</summary>
public sealed class ActionSetSharedAiState : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedAiState AiState { get; set; } = new();
    public SharedAiState AiStateToSet { get; set; } = new();

    protected override bool Execute()
    {
        AiState.Value = AiStateToSet.Value;
        if (AiVision.Value.OrNull() is { } vision)
            vision.AiState = AiStateToSet.Value;
        return true;
    }
}

/// <summary>Sets the bot's state.</summary>
public sealed class ActionSetDebugAiState : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedAiState AiState { get; set; } = new();
    public AiStates AiStateToSet { get; set; } = AiStates.Search;

    protected override bool Execute()
    {
        AiState.Value = AiStateToSet;
        if (AiVision.Value.OrNull() is { } vision)
            vision.AiState = AiStateToSet;
        return true;
    }
}

public sealed class IsAiState : VisionCondition
{
    public AiStates AiStateToCompare { get; set; } = AiStates.Flee;

    protected override bool IsMet(AiVision vision) => vision.AiState == AiStateToCompare;
}

/// <summary>Starts or ends an evasive movement.</summary>
public sealed class ActionSetEvasiveMode : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedBool IsEvasiveMovement { get; set; } = new();
    public bool IsDoingEvasiveMovement { get; set; }

    public override void Reset()
    {
        IsDoingEvasiveMovement = false;
        // A new object rather than a changed value: the task lets go of the variable it was bound
        // to, and that variable keeps its value.
        IsEvasiveMovement = new SharedBool();
    }

    protected override bool Execute()
    {
        // ActionGoBackOnTargetCourse also clears this flag when the army returns to its earlier
        // target.
        if (SwarmGroupController.Value.OrNull()?.AiVision.OrNull() is { } vision)
            vision.IsDoingEvasiveMovement = IsDoingEvasiveMovement;
        IsEvasiveMovement.Value = IsDoingEvasiveMovement;
        return true;
    }
}

public sealed class IsDoingEvasiveMovement : ArmyCondition
{
    /// <summary>
    /// The pattern also covers a missing perception, which counts as not evading.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { IsDoingEvasiveMovement: true };
}

/// <summary>Gives its branch a priority for a priority selector.</summary>
public sealed class GetAiTaskPriority : BotCondition
{
    public AiPriorities AiTaskPriority { get; set; }

    /// <summary>
    /// The enum's numeric value is the priority, so renumbering AiPriorities changes how branches
    /// rank.
    /// </summary>
    public override float Priority => (int)AiTaskPriority;

    /// <summary>
    /// Always met, so that the task only ranks its branch and never blocks it.
    /// </summary>
    protected override bool IsMet() => true;
}
