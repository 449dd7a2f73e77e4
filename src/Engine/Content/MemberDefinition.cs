namespace Marchwyn.Engine.Content;

/// <summary>A member and a factory for its value, which runs for each instance so that lists aren't shared.</summary>
internal sealed record MemberDefinition(ContentMember Member, Func<Instantiator, object?> CreateValue);
