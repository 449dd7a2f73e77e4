/*
 * Sorts what the goat touches: a bomb is triggered, an obstacle turns the goat, and an enemy swarm
 * starts a collision in SwarmsController that lasts until ContactLeft stops it. CurrentTerrorGoat
 * must be set before the first contact.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>What a roaming terror goat runs into: obstacles, bombs and enemy swarms.</summary>
public sealed class TerrorGoatCollider : Component, IContactEntered, IContactLeft
{
    private static readonly Layer ObstacleLayer = Layer.Named("Obstacle");

    /// <summary>
    /// Remembers one object only: touching A twice running counts once, but A, B, A counts three
    /// times.
    /// </summary>
    private SceneObject? lastCollisionGameOject;

    public TerrorGoat CurrentTerrorGoat { get; set; }

    /// <summary>The soldiers that a swarm loses to a contact.</summary>
    public float Damage { private get; set; }

    /// <summary>Forgets the last contact, so that the same object counts again.</summary>
    public void Reset() => lastCollisionGameOject = null;

    public void ContactEntered(ContactShape other)
    {
        if (other.Get<BombTrigger>() is { } trigger)
            trigger.TriggerBombByTerrorGoat(CurrentTerrorGoat.GroupId);
        else if (other.Object.Layer == ObstacleLayer && IsNewContact(other))
            CurrentTerrorGoat.SetDirection(TerrorGoat.ChangeDirectionCause.HitObstacle);
        else if (other.Get<WholeSwarmCollider>() is { } collider && other.Object.IsActive && IsNewContact(other))
            RunInto(collider);
    }

    public void ContactLeft(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>() is { } collider)
            SwarmsController.Instance.StopTerrorGoatCollision(this, collider);
    }

    protected override void Disabled() => Reset();

    /// <summary>
    /// Asking also records the object, so callers ask last; a contact that fails their other checks
    /// must not replace the remembered one.
    /// </summary>
    private bool IsNewContact(ContactShape other)
    {
        bool isNew = other.Object != lastCollisionGameOject;
        lastCollisionGameOject = other.Object;
        return isNew;
    }

    private void RunInto(WholeSwarmCollider collider)
    {
        var swarm = collider.CurrentSwarmController;
        if (swarm.GetGroupId() == CurrentTerrorGoat.GroupId)
            return;
        // A golden goat takes the collision too, but doesn't turn this goat from its course.
        if (!swarm.IsGoldenGoat)
            CurrentTerrorGoat.SetDirection(TerrorGoat.ChangeDirectionCause.HitSwarm);
        SwarmsController.Instance.StartTerrorGoatCollision(this, collider, Damage);
    }
}
