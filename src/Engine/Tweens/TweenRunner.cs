namespace Marchwyn.Engine;

/// <summary>Runs all tweens, after routines and before animations.</summary>
internal sealed class TweenRunner
{
    public void Run()
    {
    }
}
