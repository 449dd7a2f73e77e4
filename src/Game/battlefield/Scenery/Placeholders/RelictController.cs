namespace Marchwyn.Environment;

/// <summary>Marks an object as the holder of an arena's relicts; it has no behaviour.</summary>
public sealed class RelictController : Component
{
    public enum RelictType
    {
        Gold,
        Attack,
        Defense,
        Speed,
        Energy,
    }

    public bool IsRelictActive { get; set; } = true;
}
