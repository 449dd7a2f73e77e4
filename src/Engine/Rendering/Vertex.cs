namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>A quad's corner, in the vertex layout of the graphics library.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, uint color, Vector2 uv)
{
    public Vector3 Position = new(position, 0);
    public uint Color = color;
    public Vector2 Uv = uv;
}
