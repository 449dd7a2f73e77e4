namespace Marchwyn.SwarmLogic;

/// <summary>Where in the swarm its units stand.</summary>
public sealed partial class SwarmController
{
    private const float HighPlace = 3;
    private const float LowPlace = 1.4f;

    /// <summary>The middle is for beasts.</summary>
    private const float LeastDistance = 4;
    private const float StrayDistance = 3;

    /// <summary>Of so many places the one with most room is taken, so that nobody stands on anybody.</summary>
    private const int Draws = 10;

    private static readonly Vector3 Nowhere = new(float.MaxValue);

    /// <summary>A place within the swarm, evenly over the disc around its middle.</summary>
    public Vector3 GetRandomBoidLocalPosition(int currentBoidCount)
    {
        float radius = Balancing.Instance.SwarmRadius[GetSwarmStrength(currentBoidCount)];
        return Helpers.Vector2ToVector3(DrawPlace(LeastDistance, radius)) with { Y = HighPlace };
    }

    public void ChangeFormation() => MoveBoidsIntoFormation();

    /// <summary>Makes the swarm as large as its level.</summary>
    public void MoveBoidsIntoFormation()
    {
        if (!SwarmCenterGo.Exists())
            return;
        float radius = GetRadius();
        SwarmCenter.UpdateColliderSize(radius);
        if (SwarmUI.IsActive && SwarmBottom.Exists())
            SwarmBottom.SetSwarmBottomSprite(radius);
        SetRotation();
    }

    /// <summary>Calls back whoever is too far out.</summary>
    public void CheckVisibleBoidPositions()
    {
        if (!SwarmCenterGo.Exists())
            return;
        float farthest = SwarmCenter.GetSwarmRadius() + StrayDistance;
        foreach (var boid in completeBoidList)
        {
            if (Vector3.Distance(boid.Object.Position, movement.Position) <= farthest)
                continue;
            boid.CurrentLocalPosition = GetRandomBoidLocalPosition(boidCount);
            CloseUp(boid);
        }
    }

    /// <summary>Shows all units with the swarm, or puts them away.</summary>
    public void SetParentingToBoids(bool setToActive)
    {
        if (!ParentGroup.Exists())
            return;
        // all take new places, so nobody keeps one from the others
        for (int i = 0; setToActive && i < boids.Count; i++)
            boids[i].CurrentLocalPosition = Nowhere;
        foreach (var boid in completeBoidList)
        {
            bool isHero = boid.CurrentBoidType == Boid.BoidType.Hero;
            if (setToActive)
                ShowInPlace(boid);
            else
                PutAway(boid);
            if (isHero && IsGoldenGoat)
                boid.Object.SetActive(false);
            else if (isHero)
                boid.IsParented = true;
        }
    }

    /// <summary>Takes in a unit while nobody sees the swarm.</summary>
    public void SetBoidToInvisibleState(Boid boid, Vector3 targetPosition, Vector3 localPosition)
    {
        if (!ParentGroup.Exists())
            return;
        boid.Object.SetActive(true);
        boid.SetPositionInstantly(targetPosition, localPosition, ParentGroup.Object, parentToSwarm: false);
        boid.Object.SetActive(false);
    }

    private void ShowInPlace(Boid boid)
    {
        boid.Object.SetActive(true);
        if (boid.CurrentBoidType == Boid.BoidType.Soldier)
        {
            boid.CurrentLocalPosition = GetRandomBoidLocalPosition(boidCount);
            CloseUp(boid);
        }
        var (place, stand) = (boid.CurrentLocalPosition, boid.Stand);
        boid.SetPositionInstantly(
            movement.Position + Helpers.Vector2ToVector3(stand),
            place,
            Object,
            parentToSwarm: true
        );
        boid.Stand = stand;
    }

    private void PutAway(Boid boid)
    {
        boid.Object.SetActive(true);
        boid.IsParented = false;
        boid.Object.SetParent(ParentGroup!.Object); // only asked by a swarm with an army
        boid.Object.SetActive(false);
    }

    /// <summary>While no beast is in the middle, the soldiers around it close up.</summary>
    private void CloseUp(Boid boid)
    {
        var place = Helpers.Vector3ToVector2(boid.CurrentLocalPosition);
        if (specialBoids.Count == 0 && place.Length() <= LeastDistance + 0.01f)
            boid.Stand = DrawPlace(0, LeastDistance);
    }

    /// <summary>Closes up, or steps back for a beast.</summary>
    private void CloseUp()
    {
        foreach (var boid in boids)
        {
            boid.Stand = Helpers.Vector3ToVector2(boid.CurrentLocalPosition);
            CloseUp(boid);
        }
    }

    private Vector2 DrawPlace(float least, float radius)
    {
        var (best, mostRoom) = (Vector2.Zero, -1f);
        for (int i = 0; i < Draws; i++)
        {
            float angle = RandomNumbers.Shared.Value * MathF.Tau;
            var place = Helpers.PolarToCart(angle, MathF.Sqrt(RandomNumbers.Shared.Value) * radius);
            float room = RoomAt(place);
            if (room > mostRoom)
                (best, mostRoom) = (place, room);
        }
        float distance = best.Length();
        return distance >= least ? best
            : distance == 0 ? new Vector2(least, 0)
            : best * (least / distance);
    }

    /// <summary>The distance, squared, to the nearest soldier.</summary>
    private float RoomAt(Vector2 place)
    {
        float room = float.MaxValue;
        foreach (var boid in boids)
            room = Math.Min(room, Vector2.DistanceSquared(boid.Stand, place));
        return room;
    }
}
