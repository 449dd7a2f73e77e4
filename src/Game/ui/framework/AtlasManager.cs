namespace Marchwyn.UI;

/// <summary>Which pictures are at hand.</summary>
public sealed partial class AtlasManager : Component
{
    public static AtlasManager Instance { get; private set; }

    public void SwitchLevelAtlas(int level)
    {
    }

    protected override void Created() => Instance = this;
}
