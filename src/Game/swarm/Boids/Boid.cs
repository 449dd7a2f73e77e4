namespace Marchwyn.SwarmLogic;

/// <summary>A soldier, hero or beast that is drawn for a swarm.</summary>
public sealed partial class Boid : Component
{
    /// <summary>Its place within the swarm.</summary>
    public Vector3 CurrentLocalPosition { get; set; }

    /// <summary>Put aside by its army while a swarm splits.</summary>
    public bool IsCurrentlyInBoidPool { get; set; }

    /// <summary>Taken from the pool.</summary>
    public bool IsActive { get; set; }

    /// <summary>It has reached its place and is carried by its swarm.</summary>
    public bool IsParented { get; set; }

    public SpriteRenderer BoidSpriteRenderer { get; set; }
    public BoidType CurrentBoidType { get; private set; }
    public Enums.Direction MovementDirection { get; private set; }

    public void Init()
    {
    }

    public void Init(SwarmController parent, BoidType type, Vector3 position, Vector3 localPosition)
    {
    }

    public void Init(SwarmController parent, Vector3 position, Vector3 localPosition, bool withInitDelay, bool isVisible)
    {
    }

    public void SetParentSwarm(SwarmController? parent)
    {
    }

    public void ResetBone()
    {
    }

    /// <summary>New pictures have been loaded.</summary>
    public void UpdatedAtlas()
    {
    }
}
