namespace Marchwyn.SwarmLogic;

/// <summary>The facts about a swarm that its boids depict. <see cref="SwarmBoids"/> changes none of them.</summary>
internal interface IBoidOwner
{
    /// <summary>Only handed on to the boids, as their parent.</summary>
    SwarmController Swarm { get; }
    SwarmGroupController? ParentGroup { get; }
    int BoidCount { get; }
    Vector3 Position { get; }
    Vector3 SwarmDirection { get; }
    bool IsVisible { get; }
}
