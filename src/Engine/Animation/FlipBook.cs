namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.UI;

/// <summary>Shows pictures one after another on the object's sprite renderer, or among widgets on its image.</summary>
public class FlipBook : Component, IAnimated
{
    private float elapsed;

    /// <summary>The pictures in order.</summary>
    public List<Sprite> Frames { get; set; } = [];

    public float FrameSeconds { get; set; } = PuppetAnimation.SecondsPerFrame;
    public bool IsLooping { get; set; } = true;
    public float Speed { get; set; } = 1;

    /// <summary>Each copy begins with a picture of its own, so that flags and coins don't move in step.</summary>
    public bool StartsAnywhere { get; set; }

    public int FrameNumber { get; private set; }

    /// <summary>Told whenever another picture is shown, with its number.</summary>
    public event Action<int>? FrameChanged;

    /// <summary>Told when the last picture of a run that doesn't repeat has had its time.</summary>
    public event Action? Finished;

    public bool IsPlaying { get; private set; }

    /// <summary>Shows other pictures from the first one on.</summary>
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
            Show(0);
    }

    public void Stop() => IsPlaying = false;

    protected internal override void Enabled()
    {
        Object.World.Animations.Add(this);
        Restart();
        if (StartsAnywhere && IsPlaying)
            Show(RandomNumbers.Looks.Range(0, Frames.Count));
    }

    protected internal override void Disabled() => Object.World.Animations.Remove(this);

    void IAnimated.Advance(float seconds)
    {
        if (!IsPlaying)
            return;
        elapsed += seconds * Speed;
        float wait = Math.Max(FrameSeconds, 0.001f);
        while (elapsed >= wait && IsPlaying)
        {
            elapsed -= wait;
            if (FrameNumber + 1 < Frames.Count || IsLooping)
            {
                Show((FrameNumber + 1) % Frames.Count);
                Guard.Raise(this, FrameChanged, FrameNumber);
            }
            else
            {
                IsPlaying = false;
                Guard.Raise(this, Finished);
            }
        }
    }

    private void Show(int frame)
    {
        FrameNumber = frame;
        if (Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = Frames[frame];
        else
            Get<Image>()?.Sprite = Frames[frame];
    }
}
