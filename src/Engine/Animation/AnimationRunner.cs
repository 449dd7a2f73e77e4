namespace Marchwyn.Engine;

/// <summary>Runs flip-books, state machines and particles, after tweens.</summary>
internal sealed class AnimationRunner
{
    public void Run()
    {
    }
}
