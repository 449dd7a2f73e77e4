/*
 * Steps a sprite renderer through a soldier's idle frames with a delayed call that renews itself.
 * Init has to fetch the sprite arrays first, as StartAnimate schedules nothing without idle
 * frames. Animate shows a frame and, after a full loop, lets ChooseFrames pick the next array;
 * StopAnimate or disabling ends the chain. The frame indices survive a stop, so a restart goes on
 * from the index reached.
 */
namespace Marchwyn.Pickups;

using static Marchwyn.Battlefield.BoidSpritePool;

/// <summary>Plays a free soldier's idle loop, with a random variant now and then.</summary>
public sealed class SingleBoidIdleAnimation : Component
{
    private const int IdleLoopsPerVariant = 4;

    private Sprite[] idleSprites = [];
    private Sprite[] idleTappingSprites = [];
    private Sprite[] idlePunchSprites = [];
    private Sprite[] idleMuscleSprites = [];
    private Sprite[] idleGorillaSprites = [];
    private Sprite[] idleHuHaaSprites = [];
    private Sprite[] frames = [];
    private int currentFrame;
    private int prevFrame;
    private bool isPlayingIdleAnimation;
    private bool isAnimationCircleFinished;
    private bool isAnimating;

    public SpriteRenderer BoidSpriteRenderer { get; set; }

    public void Init()
    {
        var pool = BoidSpritePool.Instance;
        if (!pool.Exists())
            return;
        pool.GetIdleSprites(IdleSpriteType.Idle, out idleSprites);
        pool.GetIdleSprites(IdleSpriteType.Tapping, out idleTappingSprites);
        pool.GetIdleSprites(IdleSpriteType.Punch, out idlePunchSprites);
        pool.GetIdleSprites(IdleSpriteType.Muscle, out idleMuscleSprites);
        pool.GetIdleSprites(IdleSpriteType.Gorilla, out idleGorillaSprites);
        pool.GetIdleSprites(IdleSpriteType.HuHaa, out idleHuHaaSprites);
        BoidSpriteRenderer.Sprite = idleSprites.FirstOrDefault();
        BoidSpriteRenderer.IsMirrored = RandomNumbers.Shared.Range(0, 2) == 0;
    }

    public void StartAnimate()
    {
        // Cancels a pending call first, or a second start would run two chains and play at double
        // speed.
        StopAnimate();
        isAnimationCircleFinished = false;
        isPlayingIdleAnimation = false;
        frames = idleSprites;
        isAnimating = frames.Length > 0;
        // a random delay keeps the soldiers of a group out of sync
        if (isAnimating)
            CallLater(nameof(Animate), RandomNumbers.Shared.Range(0, frames.Length * PuppetAnimation.SecondsPerFrame));
    }

    public void StopAnimate()
    {
        if (isAnimating)
            CancelCalls(nameof(Animate));
        isAnimating = false;
    }

    protected override void Disabled() => StopAnimate();

    // not a routine: groups come into view all the time, and starting one allocates
    private void Animate()
    {
        ShowNextFrame();
        if (isAnimationCircleFinished)
            ChooseFrames();
        CallLater(nameof(Animate), PuppetAnimation.SecondsPerFrame);
    }

    /// <summary>
    /// With 3 frames, calls show 0, 1 and 2; the fourth wraps, shows 0 and reports the loop as
    /// finished. The array is swapped after that, so the next one begins at index 1.
    /// </summary>
    private void ShowNextFrame()
    {
        if (currentFrame >= frames.Length)
        {
            currentFrame = 0;
            isAnimationCircleFinished = true;
        }
        // An empty variant gets here with both indices at 0, which skips the array access, and its
        // loop counts as finished at once.
        if (currentFrame != prevFrame)
        {
            BoidSpriteRenderer.Sprite = frames[currentFrame];
            prevFrame = currentFrame;
        }
        currentFrame++;
    }

    private void ChooseFrames()
    {
        isAnimationCircleFinished = false;
        // A variant is followed by a plain loop. After a plain loop the chance of a variant is 1
        // in 4, so each of the five follows 1 plain loop in 20.
        isPlayingIdleAnimation = !isPlayingIdleAnimation && RandomNumbers.Shared.Range(0, IdleLoopsPerVariant) == 0;
        frames = !isPlayingIdleAnimation
            ? idleSprites
            : RandomNumbers.Shared.Range(0, 5) switch
            {
                0 => idleTappingSprites,
                1 => idlePunchSprites,
                2 => idleMuscleSprites,
                3 => idleGorillaSprites,
                _ => idleHuHaaSprites,
            };
    }
}
