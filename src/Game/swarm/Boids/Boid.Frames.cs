/*
 * Turns time into sprite pictures: InitSprites fills one table of frames for each animation type,
 * Play chooses a table and starts it, and Animate counts time and has Draw put the current picture
 * on the renderer. When a round ends, GoOn uses the last animation command to decide whether
 * another animation follows. The tables have to be loaded before Play, since a missing one counts
 * as empty and draws nothing.
 */
namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>The pictures of a unit, one after another.</summary>
public sealed partial class Boid
{
    private static readonly BoidSpriteType[] AllTypes = Enum.GetValues<BoidSpriteType>();

    /// <summary>
    /// Indexed by the enum's value, so those values must run from 0 without gaps.
    /// </summary>
    private readonly Sprite[][] tables = new Sprite[AllTypes.Length][];
    private Sprite[] frames = [];
    private bool isBackwards;
    private bool isAnimationCircleFinished;
    private int currentFrame;
    private int prevFrame = -1;
    private float sinceFrame;
    private float nextIdleLoopPlaytime;

    /// <summary>The unit whose frames it shows; none for those that share the frames of their kind.</summary>
    public string? OwnFigure { get; set; }

    /// <summary>Standing units hold still for a while between two rounds.</summary>
    public bool PlayIdleLoopOnlyEachXSeconds { get; set; }
    public Vector2 IdleLoopWait { get; set; } = new(2, 4);

    public void InitSprites()
    {
        // A unit's own figure is loaded once, and takes effect only if no table was filled before.
        if (OwnFigure is not null && tables[0] is not null)
            return;
        foreach (var type in AllTypes)
        {
            if (OwnFigure is not null)
                tables[(int)type] = [.. World.Current.Sprites.Frames(OwnFigure, BoidSpriteObject.AnimationName(type))];
            else if (BoidSpritePool.Instance.Exists())
                BoidSpritePool.Instance.GetAnimationSprite(CurrentBoidType, type, out tables[(int)type], Id);
        }
        // The counters stay as they are; Draw wraps a currentFrame that lies beyond the new table.
        frames = Table(BoidSpriteType.Idle);
    }

    /// <summary>New pictures have been loaded.</summary>
    public void UpdatedAtlas() => InitSprites();

    private Sprite[] Table(BoidSpriteType type) => tables[(int)type] ?? [];

    private void Play(Sprite[] table, int firstFrame = 0, bool backwards = false)
    {
        frames = table;
        isBackwards = backwards;
        isAnimationCircleFinished = false;
        currentFrame = firstFrame;
        prevFrame = -1;
        sinceFrame = 0;
        Draw();
    }

    private void Animate(float seconds)
    {
        // Comes before the time is added, because a turn goes through Play, which sets sinceFrame
        // to zero.
        FaceItsWay();
        sinceFrame += seconds * Cadence;
        // A long frame may advance several pictures; after two and a half picture times, two are
        // drawn and the half is kept.
        while (sinceFrame >= PuppetAnimation.SecondsPerFrame)
        {
            sinceFrame -= PuppetAnimation.SecondsPerFrame;
            currentFrame++;
            Draw();
            if (isAnimationCircleFinished)
                GoOn();
        }
    }

    private void Draw()
    {
        if (currentFrame > frames.Length - 1)
        {
            // An empty table isn't finished at frame 0, but is at the next step, so a blow without
            // pictures still ends.
            isAnimationCircleFinished = currentFrame > 0;
            currentFrame = 0;
        }
        bool isPausing = PlayIdleLoopOnlyEachXSeconds && shownAnimation == SwarmAnimation.Idle;
        // currentFrame runs on during a pause: if that ends at frame 3, the unit resumes there and
        // pauses again once frame 0 is drawn.
        if (currentFrame == prevFrame || frames.Length == 0 || (isPausing && Time.Now < nextIdleLoopPlaytime))
            return;
        BoidSpriteRenderer.Sprite = frames[isBackwards ? frames.Length - 1 - currentFrame : currentFrame];
        prevFrame = currentFrame;
        if (isPausing && currentFrame == 0)
            nextIdleLoopPlaytime = Time.Now + RandomNumbers.Shared.Range(IdleLoopWait.X, IdleLoopWait.Y);
    }

    /// <summary>A blow is over after one round; all else repeats.</summary>
    private void GoOn()
    {
        var (animation, direction, force, _) = LastAnimationCommand;
        if (animation is SwarmAnimation.Fight or SwarmAnimation.Fire)
            SetAnimation(SwarmAnimation.Move, direction, force);
        else if (animation == SwarmAnimation.RangeAttack)
            SetAnimation(
                parentSwarm is { SwarmAtTarget: true } ? SwarmAnimation.Idle : SwarmAnimation.Move,
                direction,
                force
            );
    }
}
