namespace Marchwyn.Engine.Runtime;

/// <summary>Change counters, for cheap checks whether to sort or lay out again.</summary>
internal sealed class Changes
{
    public int Order { get; set; }
}
