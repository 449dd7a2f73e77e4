/*
 * Labels an army's state package with its cause. The value travels as one byte, so reordering the
 * members changes what clients read from each other.
 */
namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;

public sealed partial class NetworkSwarmGroup : Component
{
    /// <summary>Why an army's state is sent.</summary>
    public enum RequestType
    {
        MoveToPoint,
        StoppMovement,
        Split,
        Merge,
        Formation,
        Update,
        RangeAttack,
        Fight,
        Teleport,
    }
}
