namespace Marchwyn.Engine.Content;

internal sealed record ComponentDefinition(Type Type)
{
    /// <summary>The member assignments, in file order.</summary>
    public List<MemberDefinition> Members { get; private init; } = [];

    public ComponentDefinition Copy() => this with { Members = [.. Members] };
}
