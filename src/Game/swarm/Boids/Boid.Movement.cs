namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    private const float SecondsOfJoy = 0.2f;

    /// <summary>Two seconds until a newcomer is at his place.</summary>
    private const float GlidePerSecond = 0.5f;

    // how far from the middle to the rim a hero walks, what he covers of his way there in a step, and his haste at most
    private const float HerosShare = 0.55f;
    private const float HerosHaste = 0.12f;
    private const float HerosSpeed = 11;

    private Vector3 moveFromPosition;
    private Vector3 goal;
    private Vector3 lastGoal;
    private float moveProgress;
    private bool isMoveInProgress;
    private bool initTime;

    /// <summary>Takes another place. Whoever can be seen walks there.</summary>
    public void MoveTo(Vector3 position, Vector3 localPosition)
    {
        CurrentLocalPosition = CurrentBoidType == BoidType.GoldenGoat ? Vector3.Zero : localPosition;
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
            Object.LocalPosition = new Vector3(0, DefaultHeight, 0);
            return;
        }
        parentSwarm = newParent.Get<SwarmController>();
        CurrentLocalPosition = localPosition;
        if (parentToSwarm)
            PutAt(position);
        else
            Object.LocalPosition = localPosition;
        if (parentToSwarm && parentSwarm is not null)
            gait.RunAt(Ground(position), parentSwarm.Steering.Velocity);
    }

    /// <summary>Joins the swarm.</summary>
    public void StartFlockingAfterCollect()
    {
        if (!parentSwarm.Exists())
            return;
        initTime = false;
        if (parentSwarm.GetCurrentSwarmAnimation() != SwarmController.SwarmAnimation.Idle)
            SetAnimation(SwarmController.SwarmAnimation.Move, parentSwarm.SwarmDirection, false);
    }

    /// <summary>A fixed step on the way to its place.</summary>
    public void Move(Vector3 centerPosition, Vector3 localPosition)
    {
        if (!Object.IsActive || initTime || CurrentBoidType == BoidType.GoldenGoat)
            return;
        if (CurrentBoidType == BoidType.Hero)
            GoAhead(localPosition);
        else if (!IsParented)
            Glide(centerPosition);
    }

    /// <summary>A hero makes his way through the crowd to its head; he never leaves it.</summary>
    private void GoAhead(Vector3 front)
    {
        var way = (Ground(front) * HerosShare - DrawnOffset) * HerosHaste;
        float length = way.Length(),
            longest = HerosSpeed * Time.Step;
        var next = DrawnOffset + (length > longest ? way * (longest / length) : way);
        CurrentLocalPosition = front;
        DrawnOffset = next;
        IsParented = true;
    }

    private void Glide(Vector3 center)
    {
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
        var place = new Vector3(center.X + DrawnOffset.X, Height, center.Z + DrawnOffset.Y);
        goal = Vector3.Lerp(moveFromPosition, place, MathF.Sin(moveProgress * MathF.PI / 2));
    }

    private void PutAt(Vector3 position)
    {
        lastGoal = goal = position with { Y = Height };
        isMoveInProgress = false;
        moveProgress = 0;
        Object.Position = goal;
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
