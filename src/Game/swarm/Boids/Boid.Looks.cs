namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Which pictures a unit shows, and which way it looks.</summary>
public sealed partial class Boid
{
    // a runner is one from the first speed on, and until the second
    private const float StartsRunning = 1.6f;
    private const float StopsRunning = 0.8f;
    private const float SecondsToGetGoing = 0.15f;

    /// <summary>It looks elsewhere when its way leads off by more than this cosine: a little more than half an eighth of a turn.</summary>
    private const float TurnsAt = 0.87f;

    private SwarmAnimation shownAnimation;
    private Vector2 shownWay = Vector2.UnitX;
    private float mayStandFrom;

    /// <summary>Legs keep step with the ground; those who stand breathe at their own pace.</summary>
    private float Cadence =>
        shownAnimation == SwarmAnimation.Move ? Math.Clamp(gait.Speed.Length() / UsualSpeed, 0.6f, 1.25f) : 1;

    /// <summary>A unit of a swarm runs when it moves, and stands when it doesn't, whatever the swarm was told last.</summary>
    private bool FollowsItsWay =>
        CurrentBoidType is not (BoidType.Goat or BoidType.GoldenGoat)
        && parentSwarm.Exists()
        && LastAnimationCommand.SwarmAnimation is SwarmAnimation.Idle or SwarmAnimation.Move or SwarmAnimation.Collect;

    private void FaceItsWay()
    {
        if (!FollowsItsWay)
            return;
        float speed = gait.Speed.Length();
        bool isRunning = shownAnimation == SwarmAnimation.Move;
        if (speed < (isRunning ? StopsRunning : StartsRunning))
        {
            var rest =
                LastAnimationCommand.SwarmAnimation == SwarmAnimation.Collect
                    ? SwarmAnimation.Collect
                    : SwarmAnimation.Idle;
            if (shownAnimation == rest || Time.Now < mayStandFrom)
                return;
            // the last steps to its place may have led in any direction; at rest a boid faces the way its swarm does
            if (isRunning && parentSwarm is { SwarmAtTarget: true } && parentSwarm.SwarmDirection != Vector3.Zero)
                BoidSpriteRenderer.IsMirrored = IsLeft(DirectionOf(parentSwarm.SwarmDirection));
            Show(rest, MovementDirection);
        }
        else if (!isRunning || Vector2.Dot(gait.Speed, shownWay) < TurnsAt * speed)
            Show(SwarmAnimation.Move, DirectionOf(Helpers.Vector2ToVector3(gait.Speed)));
    }

    private void Show(SwarmAnimation animation, Enums.Direction direction)
    {
        bool wasRunning = shownAnimation == SwarmAnimation.Move;
        shownAnimation = animation;
        switch (animation)
        {
            case SwarmAnimation.Move:
                shownWay = Vector2.Normalize(Ground(Helpers.DirectionToVector(direction)));
                BoidSpriteRenderer.IsMirrored = IsLeft(direction);
                var run = Table(RunOf(direction));
                // who only turns keeps in step
                Play(run, wasRunning ? currentFrame : RandomNumbers.Shared.Range(0, Math.Max(run.Length - 1, 1)));
                break;
            case SwarmAnimation.Fight:
                ShowBlow(direction, BoidSpriteType.Attack);
                break;
            case SwarmAnimation.RangeAttack or SwarmAnimation.Fire when CurrentBoidType == BoidType.Dragon:
                ShowBlow(direction, BoidSpriteType.RangeAttack);
                break;
            case SwarmAnimation.TeleportStart or SwarmAnimation.TeleportEnd:
                Play(Table(BoidSpriteType.AttackDown), backwards: animation == SwarmAnimation.TeleportEnd);
                break;
            default:
                Play(Table(StillOf(animation)));
                break;
        }
    }

    /// <summary>Blows go up, down, or to the side.</summary>
    private void ShowBlow(Enums.Direction direction, BoidSpriteType sideways)
    {
        var (up, down) = (Table(BoidSpriteType.AttackUp), Table(BoidSpriteType.AttackDown));
        bool isLeft = direction is Enums.Direction.Left or Enums.Direction.UpLeft;
        if (up.Length == 0 || down.Length == 0)
        {
            BoidSpriteRenderer.IsMirrored = LastAnimationCommand.MoveToDirection.X < 0;
            Play(Table(sideways));
            return;
        }
        BoidSpriteRenderer.IsMirrored = isLeft;
        Play(
            direction switch
            {
                Enums.Direction.Up or Enums.Direction.UpRight => up,
                Enums.Direction.Down or Enums.Direction.DownLeft => down,
                _ => Table(sideways),
            }
        );
    }

    private static bool IsLeft(Enums.Direction direction) =>
        direction is Enums.Direction.DownLeft or Enums.Direction.Left or Enums.Direction.UpLeft;

    private static BoidSpriteType StillOf(SwarmAnimation animation) =>
        animation switch
        {
            SwarmAnimation.RangeAttack or SwarmAnimation.Fire => BoidSpriteType.RangeAttack,
            SwarmAnimation.BoidDeath => BoidSpriteType.Death,
            SwarmAnimation.Collect => BoidSpriteType.Collect,
            _ => BoidSpriteType.Idle,
        };

    private static BoidSpriteType RunOf(Enums.Direction direction) =>
        direction switch
        {
            Enums.Direction.Up => BoidSpriteType.RunningUp,
            Enums.Direction.Down => BoidSpriteType.RunningDown,
            Enums.Direction.UpRight or Enums.Direction.UpLeft => BoidSpriteType.RunningVerticalUp,
            Enums.Direction.DownRight or Enums.Direction.DownLeft => BoidSpriteType.RunningVerticalDown,
            _ => BoidSpriteType.Running,
        };
}
