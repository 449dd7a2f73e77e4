namespace Marchwyn.Engine.Content;

internal sealed record ComponentPlan(Type Type)
{
    /// <summary>The member assignments, in file order.</summary>
    public List<MemberPlan> Members { get; private init; } = [];

    public ComponentPlan Copy() => this with { Members = [.. Members] };
}
