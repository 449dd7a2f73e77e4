namespace Marchwyn.UI;

/// <summary>Keeps what is written over a swarm beyond its farthest soldiers, and in the colour of its army.</summary>
public sealed class SwarmLabels : Component
{
    // those of enemies are a little smaller than the player's own
    private const float SizeOfEnemies = 0.88f;

    public RingRenderer Ring { get; set; }

    /// <summary>Moves to the back of the ring.</summary>
    public SceneObject Top { get; set; }
    public SceneObject Sized { get; set; }
    public Image Badge { get; set; }
    public Image Bar { get; set; }

    public void SetColor(Color army, bool isOwn)
    {
        Badge.Color = Bar.Color = ArmyColors.OnLabel(army, isOwn);
        Sized.LocalScale = new Vector3(isOwn ? 1 : SizeOfEnemies);
    }

    protected override void Frame()
    {
        // the labels face the camera: in their plane the ring is as high as it is seen
        float height = Ring.Size * MathF.Sqrt(0.5f);
        if (Top.LocalPosition.Y != height)
            Top.LocalPosition = new Vector3(0, height, 0);
    }
}
