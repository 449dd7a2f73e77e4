namespace Marchwyn.UI;

/// <summary>Keeps a swarm's labels above its ring and in its army's colour.</summary>
public sealed class SwarmLabels : Component
{
    // enemy labels are slightly smaller than the player's
    private const float EnemyScale = 0.88f;

    /// <summary>How far they slide along the ring, away from an enemy behind it.</summary>
    private const float MaxSlideDegrees = 75;
    private const float SlideSeconds = 0.25f;
    private const float ColorSeconds = 0.1f;

    /// <summary>How far a badge without its name sinks towards its own soldiers, off a neighbour's.</summary>
    private const float BadgeDrop = 2.5f;

    private float slide;
    private float details = 1;
    private bool isOwnSwarm;
    private Color color;

    public SwarmController Swarm { get; set; }
    public RingRenderer Ring { get; set; }

    /// <summary>The name and the bar, which enemies lose in a fight: they would lie on their neighbours.</summary>
    public SceneObject NameLabel { get; set; }
    public SceneObject Trough { get; set; }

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
        isOwnSwarm = isOwn;
        color = ArmyColors.OnLabel(armyColor, isOwn);
        Edge.IsEnabled = !isOwn && armyColor != Color.White;
        Edge.Sprite = armyColor == Color.Red ? StrongerEdge : WeakerEdge;
        ScaleRoot.LocalScale = new Vector3(isOwn ? 1 : EnemyScale);
    }

    protected override void Frame()
    {
        var enemy = Swarm.EnemyDirection;
        float blend = 1 - MathF.Exp(-Time.Delta / SlideSeconds);
        slide += (GetSlide(enemy) - slide) * blend;
        if (Badge.Color != color)
            Badge.Color =
                Bar.Color =
                Edge.Color =
                    Color.Lerp(Badge.Color, color, 1 - MathF.Exp(-Time.Delta / ColorSeconds));
        float wanted = enemy is null || isOwnSwarm ? 1 : 0;
        if (details != wanted)
        {
            details = Math.Abs(wanted - details) < 0.02f ? wanted : details + (wanted - details) * blend;
            NameLabel.LocalScale = Trough.LocalScale = new Vector3(details);
        }
        // the labels face the camera, so the ring's foreshortened radius applies
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(slide));
        var place = new Vector3(sine, cosine * CameraController.Foreshortening, 0) * Ring.CrowdSize;
        place.Y -= BadgeDrop * (1 - details);
        if (Top.LocalPosition != place)
            Top.LocalPosition = place;
    }

    /// <summary>In degrees, clockwise: enemies beside the swarm or in front of it don't matter.</summary>
    private float GetSlide(Vector2? enemy)
    {
        if (enemy is not { Y: > 0 } direction)
            return 0;
        // it keeps its side when the enemy is right behind
        bool isToTheRight = Math.Abs(direction.X) < 0.15f ? slide >= 0 : direction.X < 0;
        return MaxSlideDegrees * direction.Y * (isToTheRight ? 1 : -1);
    }
}
