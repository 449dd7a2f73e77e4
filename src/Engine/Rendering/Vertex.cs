namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>A quad's corner, in the vertex layout of the graphics library.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 place, uint color, Vector2 uv)
{
    public Vector3 Place = new(place, 0);
    public uint Color = color;
    public Vector2 Uv = uv;
}
