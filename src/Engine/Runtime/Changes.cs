namespace Marchwyn.Engine.Runtime;

/// <summary>Counts what changed, so that others can tell in one look whether to sort or lay out anew.</summary>
internal sealed class Changes
{
    public int Order { get; set; }
}
