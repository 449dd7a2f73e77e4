namespace Marchwyn.UI;

/// <summary>A placement area for an emoji, and whether it is taken.</summary>
public sealed class Area(int idx, List<int> coords, bool alreadyInUse)
{
    [PublicAPI]
    public int Idx { get; set; } = idx;
    public List<int> Coords { get; set; } = coords;
    public bool AlreadyInUse { get; set; } = alreadyInUse;
}
