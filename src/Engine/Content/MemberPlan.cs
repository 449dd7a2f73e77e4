namespace Marchwyn.Engine.Content;

/// <summary>One member and the way to its value, made anew for each object so that nobody shares a list.</summary>
internal sealed record MemberPlan(Member Member, Func<Making, object?> Value);
