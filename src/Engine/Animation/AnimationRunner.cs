namespace Marchwyn.Engine;

/// <summary>Something that moves by itself every frame while its object is active: flip-books, state machines, particles.</summary>
internal interface IAnimated
{
    void Advance(float seconds);
}

/// <summary>Runs flip-books, state machines and particles, after tweens.</summary>
internal sealed class AnimationRunner
{
    private readonly HookList running = new();

    public void Add<T>(T thing) where T : Component, IAnimated => running.Add(thing);
    public void Remove<T>(T thing) where T : Component, IAnimated => running.Remove(thing);

    public void Run() => running.Run(static thing => ((IAnimated)thing).Advance(Time.Delta));
}
