namespace Marchwyn.Engine.Animation;

/// <summary>A component that is advanced every frame while it runs: flip-books, animators, particle systems.</summary>
internal interface IAnimated
{
    void Advance(float seconds);
}
