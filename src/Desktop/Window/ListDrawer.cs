/*
 * Draws a DrawList with buffers that are kept from call to call. Draw first has Upload copy the
 * quads, and Grow replaces both buffers when they are too small; then it sets the device's state
 * and goes through the batches in order, each with its own texture page and clip.
 */
namespace Marchwyn.Desktop;

using Marchwyn.Engine;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

/// <summary>Hands a list of quads to the graphics card: one upload, then one call for each batch.</summary>
internal sealed class ListDrawer(GraphicsDevice device, IReadOnlyList<Texture2D?> pages)
{
    /// <summary>
    /// Bytes in a VertexPositionColorTexture: 12 for the position, 4 for the colour and 8 for the
    /// texture coordinates.
    /// </summary>
    private const int VertexSize = 24;

    private static readonly RasterizerState Clipping = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    private readonly SpriteEffect effect = new(device);
    private DynamicVertexBuffer? vertices;
    private IndexBuffer? corners;

    /// <param name="scale">How many pixels of the target one pixel of the list becomes.</param>
    public void Draw(DrawList list, float scale = 1)
    {
        if (list.QuadCount == 0)
            return;
        Upload(list);
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = Clipping;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        effect.TransformMatrix = Matrix.CreateScale(scale, scale, 1);
        effect.CurrentTechnique.Passes[0].Apply();
        var whole = device.Viewport.Bounds;
        for (int i = 0; i < list.Batches.Count; i++)
        {
            var batch = list.Batches[i];
            device.Textures[0] = pages[batch.Page];
            device.ScissorRectangle = batch.Clip is { } clip ? Rectangle.Intersect(whole, Scaled(clip, scale)) : whole;
            // A quad has six indices and two triangles: a batch of 3 quads from quad 10 starts at
            // index 60 and draws 6 triangles.
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, batch.FirstQuad * 6, batch.QuadCount * 2);
        }
    }

    private static Rectangle Scaled(ClipBox clip, float scale) =>
        new((int)(clip.X * scale), (int)(clip.Y * scale), (int)(clip.Width * scale), (int)(clip.Height * scale));

    private void Upload(DrawList list)
    {
        // Grows to the capacity of the list's array, not to its present count, so a few more quads
        // in the next frame need no new buffers.
        if (vertices is null || vertices.VertexCount < list.QuadCount * 4)
            Grow(list.VertexArray.Length / 4);
        vertices!.SetData(0, list.VertexArray, 0, list.QuadCount * 4, VertexSize, SetDataOptions.Discard); // made by Grow
        device.SetVertexBuffer(vertices);
        device.Indices = corners;
    }

    private void Grow(int quads)
    {
        vertices?.Dispose();
        corners?.Dispose();
        vertices = new DynamicVertexBuffer(device, VertexPositionColorTexture.VertexDeclaration, quads * 4, BufferUsage.WriteOnly);
        corners = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, quads * 6, BufferUsage.WriteOnly);
        int[] order = new int[quads * 6];
        // Two triangles share the corners 0 and 2: quad 0 gets 0, 1, 2, 2, 3, 0 and quad 1 gets 4,
        // 5, 6, 6, 7, 4. The pattern never changes, so it is written only here.
        for (int quad = 0; quad < quads; quad++)
            for (int i = 0; i < 6; i++)
                order[quad * 6 + i] = quad * 4 + (i < 3 ? i : (i - 1) % 4);
        corners.SetData(order);
    }
}
