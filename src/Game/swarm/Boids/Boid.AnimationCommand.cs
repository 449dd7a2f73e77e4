namespace Marchwyn.SwarmLogic;

using Marchwyn.Engine.Objects;

public sealed partial class Boid : Component
{
    /// <summary>An animation that was asked of a unit; it is played again when the unit comes back into view.</summary>
    public record struct AnimationCommand(
        SwarmController.SwarmAnimation SwarmAnimation,
        Vector3 MoveToDirection,
        bool ForceMoving,
        bool IsSet
    );
}
