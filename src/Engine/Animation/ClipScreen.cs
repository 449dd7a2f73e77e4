namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Plays short scripted scenes where other games show videos: a template whose root has an animator is made below
/// this widget and runs until the animator's clip is over. A missing one shows nothing.
/// </summary>
public sealed class ClipScreen : Component
{
    private SceneObject? stage;
    private Animator? show;

    /// <summary>The template that plays as soon as the widget is shown.</summary>
    public string? Clip { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Told when a scene has run to its end, not when it is stopped.</summary>
    public event Action? Ended;

    /// <summary>Plays a scene from its beginning; without a name, the last one.</summary>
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
        stage = template.Create(parent: Object);
        show = stage.Get<Animator>();
        IsPlaying = true;
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    public void Stop()
    {
        IsPlaying = false;
        if (stage.Exists())
            stage.Destroy();
        stage = null;
        show = null;
    }

    protected internal override void Enabled()
    {
        if (Clip is not null)
            Play();
    }

    protected internal override void Disabled() => Stop();

    protected internal override void Frame()
    {
        if (!IsPlaying || show is { IsClipOver: false })
            return;
        // the last picture stays until the widget is hidden or plays something else
        IsPlaying = false;
        Guard.Raise(this, Ended);
    }

    private void SetPaused(bool paused)
    {
        if (!stage.Exists())
            return;
        IsPlaying = !paused;
        foreach (var animator in stage.GetAllInChildren<Animator>())
            animator.IsPaused = paused;
        foreach (var particles in stage.GetAllInChildren<ParticleSystem>())
            particles.IsPaused = paused;
    }
}
