namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    private const float SecondsOfJoy = 0.2f;
    private const float StrayDistance = 3;

    /// <summary>Two seconds until a newcomer is at his place.</summary>
    private const float GlidePerSecond = 0.5f;

    // how far from the middle to the rim a hero walks, what he covers of his way there in a step, and his haste at most
    private const float HerosShare = 0.55f;
    private const float HerosHaste = 0.12f;
    private const float HerosSpeed = 11;

    private Vector3 moveToPosition;
    private Vector3 moveFromPosition;
    private Vector3 goal;
    private Vector3 lastGoal;
    private float moveProgress;
    private bool isMoveInProgress;
    private bool isFlocking;
    private bool initTime;
    private float currentSwarmRadius;
    private Vector3 currentSwarmPosition;

    /// <summary>Takes another place. Whoever can be seen walks there.</summary>
    public void MoveTo(Vector3 position, Vector3 localPosition)
    {
        CurrentLocalPosition = CurrentBoidType == BoidType.GoldenGoat ? Vector3.Zero : localPosition;
        isFlocking = CurrentBoidType != BoidType.GoldenGoat;
        ResetScale();
        if (!IsCarried)
            PutAt(position);
    }

    public void SetPositionInstantly(Vector3 position, Vector3 localPosition, SceneObject newParent, bool parentToSwarm)
    {
        HangUnder(newParent);
        IsParented = parentToSwarm;
        isMoveInProgress = false;
        ResetScale();
        if (CurrentBoidType == BoidType.GoldenGoat)
        {
            moveToPosition = new Vector3(0, FigureHeight, 0);
            Object.LocalPosition = moveToPosition;
            return;
        }
        parentSwarm = newParent.Get<SwarmController>();
        if (parentSwarm is not null)
            currentSwarmPosition = parentSwarm.GetSwarmPosition();
        CurrentLocalPosition = localPosition;
        if (parentToSwarm)
            PutAt(position);
        else
            Object.LocalPosition = localPosition;
        if (parentToSwarm && parentSwarm is not null)
            gait.RunAt(Ground(position), parentSwarm.DrawnSpeed);
    }

    /// <summary>Gets another place in the swarm; it runs there, for everybody can see it.</summary>
    public void SetPositionInstantly(Vector3 position, Vector3 localPosition)
    {
        moveToPosition = position;
        CurrentLocalPosition = localPosition;
        ResetScale();
    }

    /// <summary>Joins the swarm.</summary>
    public void StartFlockingAfterCollect()
    {
        if (!parentSwarm.Exists())
            return;
        currentSwarmPosition = parentSwarm.GetSwarmPosition();
        initTime = false;
        if (parentSwarm.GetCurrentSwarmAnimation() != SwarmController.SwarmAnimation.Idle)
            SetAnimation(SwarmController.SwarmAnimation.Move, parentSwarm.SwarmDirection, false);
        isFlocking = true;
    }

    /// <summary>A fixed step on the way to its place.</summary>
    public void Move(Vector3 centerPosition, Vector3 localPosition, float parenSwarmRadius)
    {
        if (!Object.IsActive || initTime || CurrentBoidType == BoidType.GoldenGoat)
            return;
        if (CurrentBoidType == BoidType.Hero)
        {
            GoAhead(localPosition);
            return;
        }
        if (!isFlocking && !IsStray())
            return;
        currentSwarmPosition = centerPosition;
        currentSwarmRadius = parenSwarmRadius;
        if (!IsParented)
            Glide();
    }

    /// <summary>A hero makes his way through the crowd to its head; he never leaves it.</summary>
    private void GoAhead(Vector3 front)
    {
        var way = (Ground(front) * HerosShare - Stand) * HerosHaste;
        float length = way.Length(), longest = HerosSpeed * Time.Step;
        var next = Stand + (length > longest ? way * (longest / length) : way);
        CurrentLocalPosition = front;
        Stand = next;
        IsParented = true;
    }

    private bool IsStray() => Vector3.Distance(Object.Position, currentSwarmPosition) > currentSwarmRadius + StrayDistance;

    private void Glide()
    {
        moveToPosition = new Vector3(currentSwarmPosition.X + Stand.X, Height, currentSwarmPosition.Z + Stand.Y);
        if (!isMoveInProgress)
        {
            isMoveInProgress = true;
            moveFromPosition = Object.Position;
            lastGoal = goal = moveFromPosition;
        }
        if (moveProgress >= 1)
        {
            IsParented = true;
            isMoveInProgress = false;
            if (parentSwarm.Exists())
                HangUnder(parentSwarm.Object);
            return;
        }
        moveProgress += GlidePerSecond * Time.Step;
        lastGoal = goal;
        goal = Vector3.Lerp(moveFromPosition, moveToPosition, MathF.Sin(moveProgress * MathF.PI / 2));
    }

    private void PutAt(Vector3 position)
    {
        moveToPosition = position with { Y = Height };
        lastGoal = goal = moveToPosition;
        isMoveInProgress = false;
        moveProgress = 0;
        Object.Position = moveToPosition;
        gait.StandAt(Ground(position));
    }

    /// <summary>The swarm goes on without it, and so may the whole match: it hangs with those who wait for the next one.</summary>
    private void StayBehind()
    {
        isMoveInProgress = false;
        if (BoidPool.Instance.Exists())
            HangUnder(BoidPool.Instance.Object);
    }

    private void HangUnder(SceneObject parent) => Object.SetParent(parent);

    private static Vector2 Ground(Vector3 place) => new(place.X, place.Z);
}
