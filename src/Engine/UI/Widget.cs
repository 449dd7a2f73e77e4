namespace Marchwyn.Engine.UI;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Drawing;
using Marchwyn.Engine.UI.Layout;

/// <summary>A component of the interface: draws something into its object's rectangle, arranges or controls it.</summary>
public abstract class Widget : Component
{
    public Rect Rect => Object.Rect;

    /// <summary>False: it isn't drawn, but keeps its room and still feels the pointer.</summary>
    public bool IsVisible { get; set; } = true;

    /// <summary>Who decides how large the object is when nobody else does; 0 for widgets that fit any size.</summary>
    internal virtual int SizeRank => 0;

    internal virtual float NaturalWidth() => 0;

    internal virtual float NaturalHeight(float width) => 0;

    /// <summary>Changes what this object and all below it take over.</summary>
    internal virtual void Shape(ref Inherited look) { }

    /// <summary>The same for those below only.</summary>
    internal virtual void ShapeChildren(ref Inherited look) { }

    internal virtual void Draw(Brush brush) { }

    /// <summary>Holds off the pointer from what lies behind.</summary>
    internal virtual bool Blocks => false;
}
