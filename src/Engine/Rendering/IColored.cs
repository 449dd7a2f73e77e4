namespace Marchwyn.Engine.Rendering;

/// <summary>Anything with a tint colour: sprites, images and texts.</summary>
public interface IColored
{
    Color Color { get; set; }
}
