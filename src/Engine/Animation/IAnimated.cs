namespace Marchwyn.Engine.Animation;

/// <summary>Something that moves by itself every frame while its object is active: flip-books, state machines, particles.</summary>
internal interface IAnimated
{
    void Advance(float seconds);
}
