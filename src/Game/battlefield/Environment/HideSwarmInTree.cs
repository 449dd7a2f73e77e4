namespace Marchwyn.Environment;

/// <summary>A tree under which swarms hide.</summary>
public sealed partial class HideSwarmInTree : Component
{
    public int Id { get; set; }

    public void HideTree(bool fadeOutTree)
    {
    }

    public void ShowTree(bool fadeOutTree)
    {
    }
}
