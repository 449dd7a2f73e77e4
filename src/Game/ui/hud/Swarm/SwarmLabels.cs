namespace Marchwyn.UI;

/// <summary>Keeps a swarm's labels above its ring and in its army's colour.</summary>
public sealed class SwarmLabels : Component
{
    // enemy labels are slightly smaller than the player's
    private const float EnemyScale = 0.88f;

    public RingRenderer Ring { get; set; }

    /// <summary>Placed at the far edge of the ring.</summary>
    public SceneObject Top { get; set; }
    public SceneObject ScaleRoot { get; set; }
    public Image Badge { get; set; }
    public Image Bar { get; set; }

    /// <summary>The badge's shape says who is stronger, too: not everybody tells red from green.</summary>
    public Image Edge { get; set; }
    public Sprite StrongerEdge { get; set; }
    public Sprite WeakerEdge { get; set; }

    public void SetColor(Color armyColor, bool isOwn)
    {
        Badge.Color = Bar.Color = ArmyColors.OnLabel(armyColor, isOwn);
        Edge.IsEnabled = !isOwn && armyColor != Color.White;
        Edge.Sprite = armyColor == Color.Red ? StrongerEdge : WeakerEdge;
        Edge.Color = Badge.Color;
        ScaleRoot.LocalScale = new Vector3(isOwn ? 1 : EnemyScale);
    }

    protected override void Frame()
    {
        // the labels face the camera, so the ring's foreshortened radius applies
        float height = Ring.Size * CameraController.Foreshortening;
        if (Top.LocalPosition.Y != height)
            Top.LocalPosition = new Vector3(0, height, 0);
    }
}
