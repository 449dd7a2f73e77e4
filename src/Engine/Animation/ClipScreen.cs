namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Plays short scripted scenes in place of videos. It instantiates a template with an animator on its root below this
/// widget, and runs until that animator's clip ends. A missing template shows nothing.
/// </summary>
public sealed class ClipScreen : Component
{
    private SceneObject? instance;
    private Animator? rootAnimator;

    /// <summary>The template that plays when the widget is enabled.</summary>
    public string? Clip { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Raised when a scene reaches its end, not when it is stopped.</summary>
    [PublicAPI]
    public event Action? Ended;

    /// <summary>Plays a scene from the start; without a name, replays the last one.</summary>
    public void Play(string? name = null)
    {
        Stop();
        Clip = name ?? Clip;
        if (Clip is null || Templates.Find(Clip) is not { } template)
        {
            if (Clip is not null)
                Log.WarnOnce($"there is no clip '{Clip}'");
            return;
        }
        instance = template.Create(parent: Object);
        rootAnimator = instance.Get<Animator>();
        IsPlaying = true;
    }

    public void Pause() => SetPaused(true);

    [PublicAPI]
    public void Resume() => SetPaused(false);

    public void Stop()
    {
        IsPlaying = false;
        if (instance.Exists())
            instance.Destroy();
        instance = null;
        rootAnimator = null;
    }

    protected internal override void Enabled()
    {
        if (Clip is not null)
            Play();
    }

    protected internal override void Disabled() => Stop();

    protected internal override void Frame()
    {
        if (!IsPlaying || rootAnimator is { IsClipFinished: false })
            return;
        // the last frame stays visible until the widget is hidden or plays another scene
        IsPlaying = false;
        SafeCall.Raise(this, Ended);
    }

    private void SetPaused(bool paused)
    {
        if (!instance.Exists())
            return;
        IsPlaying = !paused;
        foreach (var animator in instance.GetAllInChildren<Animator>())
            animator.IsPaused = paused;
        foreach (var particles in instance.GetAllInChildren<ParticleSystem>())
            particles.IsPaused = paused;
    }
}
