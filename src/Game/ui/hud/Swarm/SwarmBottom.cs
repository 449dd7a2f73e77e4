namespace Marchwyn.UI;

/// <summary>The ring on the ground under a swarm.</summary>
public sealed partial class SwarmBottom : Component
{
    public void SetSwarmBottomSprite(float radius)
    {
    }

    public void SetSwarmBottomRotation(Vector3 angles) => Object.LocalAngles = new Vector3(90, 0, 360 - (angles.Y + 180));

    public void SetSwarmBottomColor(Color color)
    {
    }

    public void SetSwarmAlpha(float alpha)
    {
    }

    public void SetBottomSprite(IReadOnlyList<ActiveSkill> activeSkills)
    {
    }

    public void SetSubSwarmState(SwarmController.SubSwarmState subSwarmState)
    {
    }
}
