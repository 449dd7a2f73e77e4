namespace Marchwyn.AI;

/// <summary>Lets the bots think, one after the other.</summary>
public sealed partial class AiController : Component
{
    public static AiController Instance { get; private set; }

    public void RepoolBehaviourTree(PooledBehaviourTree? pooledTree)
    {
    }

    protected override void Created() => Instance = this;
}
