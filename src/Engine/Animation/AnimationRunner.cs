namespace Marchwyn.Engine.Animation;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Advances flip-books, animators and particle systems each frame, after tweens.</summary>
internal sealed class AnimationRunner
{
    private readonly HookList running = new();

    public void Add<T>(T thing)
        where T : Component, IAnimated => running.Add(thing);

    public void Remove<T>(T thing)
        where T : Component, IAnimated => running.Remove(thing);

    public void Run() => running.Run(static thing => ((IAnimated)thing).Advance(Time.Delta));
}
