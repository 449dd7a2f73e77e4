namespace Marchwyn.Battlefield;

/// <summary>Marks where an army ended.</summary>
public sealed partial class Tombstone : Component
{
    public void Init(Color color, bool isOwn)
    {
    }
}
