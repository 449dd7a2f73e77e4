/*
 * Couples a member's name and type with the action that assigns it.
 */
namespace Marchwyn.Engine.Content;

internal sealed record Member(string Name, Type Type, Action<object, object?> Set);
