/*
 * Binds a clip's tracks to an object once, then turns elapsed time into track values and method
 * calls. Restart and Advance both write the values before they fire events.
 */
namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Plays one clip on one object.</summary>
internal sealed class ClipPlayer
{
    private readonly Clip clip;
    private readonly SceneObject target;
    private readonly TrackBinding[] bindings;
    private float elapsed;

    public ClipPlayer(Clip clip, SceneObject target)
    {
        this.clip = clip;
        this.target = target;
        // OfType drops nulls, so a track without a binding is left out.
        bindings = [.. clip.Tracks.Select(track => TrackBinding.Create(track, target)).OfType<TrackBinding>()];
    }

    public bool IsFinished => !clip.IsLooping && elapsed >= clip.Seconds;

    public void Restart()
    {
        elapsed = 0;
        Apply();
        // The lower bound is exclusive, so -1 lets events at 0 fire.
        FireEvents(-1, 0);
    }

    public void Advance(float seconds)
    {
        if (IsFinished || seconds == 0)
            return;
        float before = elapsed,
            now = elapsed + seconds;
        bool hasLooped = clip.IsLooping && now >= clip.Seconds;
        if (hasLooped)
            now = clip.Seconds > 0 ? now % clip.Seconds : 0;
        elapsed = now;
        // apply before firing events: an event may start another clip, whose values must win
        Apply();
        // A step over the end fires events in two ranges: in a one-second loop, 0.3 from 0.9 wraps
        // to 0.2 and covers 0.9 to 1, then 0 to 0.2.
        if (hasLooped)
        {
            FireEvents(before, clip.Seconds);
            before = -1;
        }
        FireEvents(before, now);
    }

    private void Apply()
    {
        // Elapsed time may overshoot the end of a clip that doesn't loop, so the tracks get at
        // most its length.
        foreach (var binding in bindings)
            binding.Apply(Math.Min(elapsed, clip.Seconds));
    }

    private void FireEvents(float after, float upTo)
    {
        foreach (var clipEvent in clip.Events)
            if (clipEvent.At > after && clipEvent.At <= upTo && !target.Send(clipEvent.Method, clipEvent.Argument))
                Log.WarnOnce($"{target.Path}: clip '{clip.Name}' calls '{clipEvent.Method}', which no component has");
    }
}
