namespace Marchwyn.Network;

/// <summary>
/// On the root object of a template, it lets the template be created over the network, and decides who may do so with
/// which values. Other clients' creations of a template without one are ignored.
/// </summary>
/// <remarks>
/// The rule is asked before anything is instantiated, so the instance that answers belongs to no object and takes no
/// attributes from content. It lasts for one level. Late joiners ask it too, with the creations in the same order.
/// </remarks>
public abstract class CreationRule : Component
{
    /// <summary>
    /// Why another client's creation is refused; null accepts it. Owner 0, the room, means that a master sent it.
    /// </summary>
    public abstract string? Check(ObjectRecord creation, RoomPlayer sender);
}
