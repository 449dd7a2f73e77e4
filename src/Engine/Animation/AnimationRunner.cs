/*
 * Keeps the animated components that are enabled and advances them by the frame's time. The
 * constraint on Add is what makes the cast in Run hold.
 */
namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Advances flip-books, animators and particle systems each frame, after tweens.</summary>
internal sealed class AnimationRunner
{
    private readonly HookList running = new();

    public void Add<T>(T component)
        where T : Component, IAnimated => running.Add(component);

    public void Remove<T>(T component)
        where T : Component, IAnimated => running.Remove(component);

    public void Run() => running.Run(static component => ((IAnimated)component).Advance(Time.Delta));
}
