namespace Marchwyn.Engine.Content;

internal sealed record ComponentPlan(Type Type)
{
    /// <summary>What is set on the component, in the order of the file.</summary>
    public List<MemberPlan> Members { get; private init; } = [];

    public ComponentPlan Copy() => this with { Members = [.. Members] };
}
