namespace Marchwyn.AI;

/// <summary>Sets the bot's mind on recruiting while its army is weak.</summary>
public sealed class ActionChooseStrategy : ArmyAction
{
    public SharedInt Strategy { get; set; } = new();
    public int WeakGroupStrength { get; set; }

    protected override bool Act(SwarmGroupController army)
    {
        if (army.GetGroupStrength() < WeakGroupStrength)
            Strategy.Value = (int)AiStrategy.RecruitSoldiers;
        return true;
    }
}

/// <summary>Notes what the bot is up to, as another variable says.</summary>
public sealed class ActionSetSharedAiState : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedAiState AiState { get; set; } = new();
    public SharedAiState AiStateToSet { get; set; } = new();

    protected override bool Act()
    {
        AiState.Value = AiStateToSet.Value;
        if (AiVision.Value.OrNull() is { } eyes)
            eyes.AiState = AiStateToSet.Value;
        return true;
    }
}

/// <summary>Notes what the bot is up to.</summary>
public sealed class ActionSetDebugAiState : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedAiState AiState { get; set; } = new();
    public AiStates AiStateToSet { get; set; } = AiStates.Search;

    protected override bool Act()
    {
        AiState.Value = AiStateToSet;
        if (AiVision.Value.OrNull() is { } eyes)
            eyes.AiState = AiStateToSet;
        return true;
    }
}

public sealed class IsAiState : VisionCondition
{
    public AiStates AiStateToCompare { get; set; } = AiStates.Flee;

    protected override bool Holds(AiVision eyes) => eyes.AiState == AiStateToCompare;
}

/// <summary>Begins or ends a way around something.</summary>
public sealed class ActionSetEvasiveMode : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedBool IsEvasiveMovement { get; set; } = new();
    public bool IsDoingEvasiveMovement { get; set; }

    public override void Reset()
    {
        IsDoingEvasiveMovement = false;
        IsEvasiveMovement = new SharedBool();
    }

    protected override bool Act()
    {
        if (SwarmGroupController.Value.OrNull()?.AiVision.OrNull() is { } eyes)
            eyes.IsDoingEvasiveMovement = IsDoingEvasiveMovement;
        IsEvasiveMovement.Value = IsDoingEvasiveMovement;
        return true;
    }
}

public sealed class IsDoingEvasiveMovement : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { IsDoingEvasiveMovement: true };
}

/// <summary>Tells a priority selector how urgent its group is.</summary>
public sealed class GetAiTaskPriority : BotCondition
{
    public AiPriorities AiTaskPriority { get; set; }

    public override float Priority => (int)AiTaskPriority;

    protected override bool Holds() => true;
}
