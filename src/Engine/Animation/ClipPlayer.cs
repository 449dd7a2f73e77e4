namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Plays one clip on one object.</summary>
internal sealed class ClipPlayer
{
    private readonly Clip clip;
    private readonly SceneObject target;
    private readonly ClipValue[] values;
    private float elapsed;

    public ClipPlayer(Clip clip, SceneObject target)
    {
        this.clip = clip;
        this.target = target;
        values = [.. clip.Tracks.Select(track => ClipValue.For(track, target)).OfType<ClipValue>()];
    }

    public bool IsOver => !clip.IsLooping && elapsed >= clip.Seconds;

    public void Restart()
    {
        elapsed = 0;
        Show();
        Call(-1, 0);
    }

    public void Advance(float seconds)
    {
        if (IsOver || seconds == 0)
            return;
        float before = elapsed,
            now = elapsed + seconds;
        bool isNewRun = clip.IsLooping && now >= clip.Seconds;
        if (isNewRun)
            now = clip.Seconds > 0 ? now % clip.Seconds : 0;
        elapsed = now;
        // apply before firing events: an event may start another clip, whose values must win
        Show();
        if (isNewRun)
        {
            Call(before, clip.Seconds);
            before = -1;
        }
        Call(before, now);
    }

    private void Show()
    {
        foreach (var value in values)
            value.Show(Math.Min(elapsed, clip.Seconds));
    }

    private void Call(float after, float upTo)
    {
        foreach (var call in clip.Calls)
            if (call.At > after && call.At <= upTo && !target.Send(call.Method, call.Argument))
                Log.WarnOnce($"{target.Path}: clip '{clip.Name}' calls '{call.Method}', which no component has");
    }
}
