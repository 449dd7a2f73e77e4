namespace Marchwyn.Engine;

/// <summary>The interface: canvases with their layout, input and drawing.</summary>
public sealed class WidgetSystem
{
    internal void HandleInput()
    {
    }

    internal void Layout()
    {
    }

    internal void Draw(DrawList list)
    {
    }
}
