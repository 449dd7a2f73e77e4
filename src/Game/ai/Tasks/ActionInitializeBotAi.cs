namespace Marchwyn.AI;

/// <summary>Binds the tree to the army that it is attached to.</summary>
public sealed class ActionInitializeBotAi : TreeAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();
    public SharedAiVision AiVision { get; set; } = new();

    protected override TreeResult Update()
    {
        if (SwarmGroupController.Value.Exists())
            return TreeResult.Success;
        var army = Object.GetInParents<SwarmGroupController>();
        SwarmGroupController.Value = army;
        if (army is null)
            return TreeResult.Failure;
        if (army.AiVision.OrNull() is { } vision)
        {
            vision.Init(army);
            AiVision.Value = vision;
            vision.MainAiBehaviorTree ??= Tree;
            vision.UpdateSharedVariables();
        }
        else
            DebugController.LogError("Unable to Initialize Ai, because AiVision on SwarmGroupController is null!");
        return TreeResult.Success;
    }
}
