/*
 * Gives each kind of value that the bots' tasks exchange its own variable type, on top of
 * SharedVariable. Tasks that hold the same variable see each other's writes to Value. To pass on a
 * result, set Value: assigning a plain value to the property swaps in a separate variable through
 * the conversion.
 */
namespace Marchwyn.AI;

using Marchwyn.ConquerObject;

// The types of the variables in the bots' behaviour trees. A value converts to a new variable without a name, which no
// tree shares.
public sealed class SharedActiveSkillType : SharedVariable<ActiveSkillType>
{
    public static implicit operator SharedActiveSkillType(ActiveSkillType value) => new() { Value = value };
}

public sealed class SharedAiAction : SharedVariable<AiVision.AiAction>
{
    public static implicit operator SharedAiAction(AiVision.AiAction value) => new() { Value = value };
}

public sealed class SharedAiHeroSkill : SharedVariable<AiVision.AiHeroSkill>
{
    public static implicit operator SharedAiHeroSkill(AiVision.AiHeroSkill value) => new() { Value = value };
}

public sealed class SharedAiState : SharedVariable<AiStates>
{
    public static implicit operator SharedAiState(AiStates value) => new() { Value = value };
}

/// <summary>
/// A null of type AiVision converts to a variable that holds null, but the bare literal null gives
/// no variable at all, and reading its Value would then fail.
/// </summary>
public sealed class SharedAiVision : SharedVariable<AiVision?>
{
    public static implicit operator SharedAiVision(AiVision? value) => new() { Value = value };
}

public sealed class SharedConquerObject : SharedVariable<ConquerObject?>
{
    public static implicit operator SharedConquerObject(ConquerObject? value) => new() { Value = value };
}

/// <summary>
/// Holds the bots' own enum; its numbers must not be cast to ConquerObject.Type.
/// </summary>
public sealed class SharedConquerObjectType : SharedVariable<ConquerObjectType>
{
    public static implicit operator SharedConquerObjectType(ConquerObjectType value) => new() { Value = value };
}

public sealed class SharedObstacle : SharedVariable<Obstacle?>
{
    public static implicit operator SharedObstacle(Obstacle? value) => new() { Value = value };
}

/// <summary>
/// The stored swarm can die while the variable still refers to it, so readers check with
/// AliveOrNull or Exists.
/// </summary>
public sealed class SharedSwarmController : SharedVariable<SwarmController?>
{
    public static implicit operator SharedSwarmController(SwarmController? value) => new() { Value = value };
}

public sealed class SharedSwarmGroupController : SharedVariable<SwarmGroupController?>
{
    public static implicit operator SharedSwarmGroupController(SwarmGroupController? value) => new() { Value = value };
}
