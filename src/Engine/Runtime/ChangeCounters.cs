namespace Marchwyn.Engine.Runtime;

/// <summary>Change counters, for cheap checks whether to sort or lay out again.</summary>
internal sealed class ChangeCounters
{
    public int Order { get; set; }
}
