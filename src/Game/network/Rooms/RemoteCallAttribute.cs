namespace Marchwyn.Network;

/// <summary>
/// Lets other clients call this method by name. A last parameter of type MessageInfo receives the call's origin. A call
/// is dropped unless it comes from <see cref="From"/> and each argument has exactly its parameter's type, is a defined
/// value for an enumeration, is not null for a non-nullable type, and passes the parameter's validation attributes,
/// such as Range.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute : Attribute
{
    public Sender From { get; set; }
}
