namespace Marchwyn.AI;

using Marchwyn.ConquerObject;

// The types of the variables in the bots' behaviour trees.
public sealed class SharedActiveSkillType : SharedVariable<ActiveSkillType>;

public sealed class SharedAiAction : SharedVariable<AiVision.AiAction>;

public sealed class SharedAiHeroSkill : SharedVariable<AiVision.AiHeroSkill>;

public sealed class SharedAiState : SharedVariable<AiStates>;

public sealed class SharedAiVision : SharedVariable<AiVision?>;

public sealed class SharedConquerObject : SharedVariable<ConquerObject?>;

public sealed class SharedConquerObjectType : SharedVariable<ConquerObjectType>;

public sealed class SharedObstacle : SharedVariable<Obstacle?>;

public sealed class SharedSwarmController : SharedVariable<SwarmController?>;

public sealed class SharedSwarmGroupController : SharedVariable<SwarmGroupController?>;
