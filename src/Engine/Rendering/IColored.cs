namespace Marchwyn.Engine.Rendering;

/// <summary>Whatever is drawn in a colour: sprites, images and texts.</summary>
public interface IColored
{
    Color Color { get; set; }
}
