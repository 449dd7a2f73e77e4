/*
 * Describes one assignable member: its name, its type and the delegate that sets it.
 */
namespace Marchwyn.Engine.Content;

internal sealed record ContentMember(string Name, Type Type, Action<object, object?> Set);
