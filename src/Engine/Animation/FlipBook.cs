namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.UI;

/// <summary>Plays a sequence of sprites on the object's sprite renderer or image.</summary>
public class FlipBook : Component, IAnimated
{
    private float elapsed;

    public List<Sprite> Frames { get; set; } = [];

    public float FrameSeconds { get; set; } = PuppetAnimation.SecondsPerFrame;
    public bool IsLooping { get; set; } = true;
    public float Speed { get; set; } = 1;

    /// <summary>Starts at a random frame, so that several instances don't animate in sync.</summary>
    public bool StartsAtRandomFrame { get; set; }

    public int FrameIndex { get; private set; }

    /// <summary>Raised with the new frame's index.</summary>
    [PublicAPI]
    public event Action<int>? FrameChanged;

    /// <summary>Raised when a non-looping animation has shown its last frame for its full duration.</summary>
    public event Action? Finished;

    public bool IsPlaying { get; private set; }

    /// <summary>Replaces the frames and plays them from the first.</summary>
    public void Play(List<Sprite> frames, bool loop = true, float frameSeconds = 0)
    {
        Frames = frames;
        IsLooping = loop;
        if (frameSeconds > 0)
            FrameSeconds = frameSeconds;
        Restart();
    }

    public void Restart()
    {
        elapsed = 0;
        IsPlaying = Frames.Count > 0;
        if (IsPlaying)
            SetFrame(0);
    }

    protected internal override void Enabled()
    {
        Object.World.Animations.Add(this);
        Restart();
        if (StartsAtRandomFrame && IsPlaying)
            SetFrame(RandomNumbers.Cosmetic.Range(0, Frames.Count));
    }

    protected internal override void Disabled() => Object.World.Animations.Remove(this);

    void IAnimated.Advance(float seconds)
    {
        if (!IsPlaying)
            return;
        elapsed += seconds * Speed;
        float interval = Math.Max(FrameSeconds, 0.001f);
        while (elapsed >= interval && IsPlaying)
        {
            elapsed -= interval;
            if (FrameIndex + 1 < Frames.Count || IsLooping)
            {
                SetFrame((FrameIndex + 1) % Frames.Count);
                SafeCall.Raise(this, FrameChanged, FrameIndex);
            }
            else
            {
                IsPlaying = false;
                SafeCall.Raise(this, Finished);
            }
        }
    }

    private void SetFrame(int frame)
    {
        FrameIndex = frame;
        if (Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = Frames[frame];
        else
            Get<Image>()?.Sprite = Frames[frame];
    }
}
