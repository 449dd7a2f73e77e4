namespace Marchwyn.Engine.BehaviourTrees;

/// <summary>How two numbers are compared.</summary>
public enum Comparison
{
    Less,
    LessOrEqual,
    Equal,
    NotEqual,
    GreaterOrEqual,
    Greater,
}

/// <summary>Compares two numbers of the tree.</summary>
public sealed class TreeCompare : TreeCondition
{
    public SharedFloat Left { get; set; } = new();
    public SharedFloat Right { get; set; } = new();
    public Comparison Is { get; set; } = Comparison.Equal;

    protected override TreeResult Update()
    {
        float left = Left.Value,
            right = Right.Value;
        bool isTrue = Is switch
        {
            Comparison.Less => left < right,
            Comparison.LessOrEqual => left <= right,
            Comparison.Equal => left == right,
            Comparison.NotEqual => left != right,
            Comparison.GreaterOrEqual => left >= right,
            _ => left > right,
        };
        return isTrue ? TreeResult.Success : TreeResult.Failure;
    }
}
