namespace Marchwyn.Network;

/// <summary>
/// Lets other clients call this method by its name. A last parameter of type MessageInfo is told where the call comes from.
/// Calls from others than <see cref="From"/> are dropped.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute : Attribute
{
    public Sender From { get; set; }
}
