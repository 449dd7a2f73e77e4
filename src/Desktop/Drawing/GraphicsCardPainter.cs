/*
 * Paints the screen and off-screen targets through one private Draw, called with different
 * backgrounds and scales. It clears the current target, has Upload copy the list's quads into
 * shared buffers, then sets blending, filtering, texture and clipping for each batch it draws. The
 * buffers live on between calls and are replaced only by larger ones. Drawing for the screen shows
 * after Present, while DrawInto selects its target and switches back to the screen itself.
 */
namespace Marchwyn.Desktop.Drawing;

using Marchwyn.Engine.Rendering;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

/// <summary>Draws a list on the graphics card: one upload, then one draw call per batch.</summary>
internal sealed class GraphicsCardPainter(GraphicsDevice device) : IPainter
{
    /// <summary>
    /// Bytes per vertex: 12 for the position, 4 for the colour and 8 for the Uv. The list's
    /// vertices must keep the layout of VertexPositionColorTexture.
    /// </summary>
    private const int VertexSize = 24;

    /// <summary>
    /// Without the scissor test, the clips of batches would have no effect.
    /// </summary>
    private static readonly RasterizerState Clipping = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    private readonly SpriteEffect effect = new(device);
    private DynamicVertexBuffer? vertices;
    private IndexBuffer? indices;

    public (int Width, int Height) ScreenSize =>
        (device.PresentationParameters.BackBufferWidth, device.PresentationParameters.BackBufferHeight);

    public ITexture CreateTexture(int width, int height) =>
        new GraphicsCardTexture(new Texture2D(device, width, height));

    public ITexture CreateTarget(int width, int height) =>
        new GraphicsCardTexture(new RenderTarget2D(device, width, height));

    public void Draw(DrawList list, IReadOnlyList<ITexture?> pages) =>
        Draw(list, pages, new Color(IPainter.Background), 1);

    public void Present() => device.Present();

    public void DrawInto(ITexture target, DrawList list, IReadOnlyList<ITexture?> pages, float scale)
    {
        // This also sets the viewport to the target's size, which Draw reads. The cast demands a
        // picture from CreateTarget.
        device.SetRenderTarget((RenderTarget2D)((GraphicsCardTexture)target).Texture);
        Draw(list, pages, Color.Transparent, scale);
        device.SetRenderTarget(null);
    }

    public void Dispose()
    {
        effect.Dispose();
        vertices?.Dispose();
        indices?.Dispose();
    }

    private void Draw(DrawList list, IReadOnlyList<ITexture?> pages, Color background, float scale)
    {
        var viewport = device.Viewport.Bounds;
        // a solid background is free when it is used as the clear colour
        bool hasSolidBackground = HasSolidBackground(list, viewport.Width / scale, viewport.Height / scale);
        device.Clear(hasSolidBackground ? new Color(list.Vertices[0].Color) : background);
        if (list.QuadCount == 0)
            return;

        Upload(list);
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = Clipping;
        effect.TransformMatrix = Matrix.CreateScale(scale, scale, 1);
        effect.CurrentTechnique.Passes[0].Apply();
        for (int i = 0; i < list.Batches.Count; i++)
        {
            var batch = list.Batches[i];
            // Leaves out the quad that the clear has already shown. The comparison below then
            // passes over a batch with nothing left, and an empty one.
            int skipped = hasSolidBackground && i == 0 ? 1 : 0;
            if (batch.QuadCount == skipped || pages[batch.Page] is not GraphicsCardTexture texture)
                continue;
            device.BlendState = texture.IsOpaque ? BlendState.Opaque : BlendState.AlphaBlend;
            device.SamplerStates[0] =
                texture.IsOpaque && IsAtOwnSize(texture, list, batch, scale)
                    ? SamplerState.PointClamp
                    : SamplerState.LinearClamp;
            device.Textures[0] = texture.Texture;
            device.ScissorRectangle = batch.Clip is { } clip
                ? Rectangle.Intersect(viewport, Scaled(clip, scale))
                : viewport;
            // A batch of 5 quads from quad 10 starts at index 60 and draws 10 triangles.
            device.DrawIndexedPrimitives(
                PrimitiveType.TriangleList,
                0,
                (batch.FirstQuad + skipped) * 6,
                (batch.QuadCount - skipped) * 2
            );
        }
    }

    /// <summary>At the camera's usual zoom a ground tile needs no filtering, which is sharper and much cheaper.</summary>
    private static bool IsAtOwnSize(GraphicsCardTexture texture, DrawList list, DrawBatch tile, float scale)
    {
        // Measures only the batch's first quad, against the whole texture's width: for a texture
        // of 256, widths from 251 to 261 pass.
        var corners = list.Vertices[(tile.FirstQuad * 4)..];
        float width = (corners[1].Position.X - corners[0].Position.X) * scale;
        return Math.Abs(width / texture.Width - 1) < 0.02f;
    }

    /// <summary>Whether the list starts with an opaque, single-coloured quad that covers the target.</summary>
    private static bool HasSolidBackground(DrawList list, float width, float height)
    {
        if (list.QuadCount == 0 || list.Batches[0].Clip is not null)
            return false;
        // Vertices 0 and 2 are opposite corners. With equal Uv the quad shows a single spot of its
        // texture.
        ref readonly var from = ref list.Vertices[0];
        ref readonly var to = ref list.Vertices[2];
        return from.Uv == to.Uv
            && from.Color == to.Color
            && from.Color >> 24 == 255
            && from.Position.X <= 0
            && from.Position.Y <= 0
            && to.Position.X >= width
            && to.Position.Y >= height;
    }

    /// <summary>
    /// Cuts position and size separately, as PixelBox.Scaled does: x 5 and width 5 at scale 1.5
    /// give 7 and 7, so the right edge is 14.
    /// </summary>
    private static Rectangle Scaled(ClipRect clip, float scale) =>
        new((int)(clip.X * scale), (int)(clip.Y * scale), (int)(clip.Width * scale), (int)(clip.Height * scale));

    private void Upload(DrawList list)
    {
        // Growing to the array's full capacity, not just the quads in use, avoids new buffers for
        // each slightly longer list.
        if (vertices is null || vertices.VertexCount < list.QuadCount * 4)
            Grow(list.VertexArray.Length / 4);
        // created by Grow
        vertices!.SetData(0, list.VertexArray, 0, list.QuadCount * 4, VertexSize, SetDataOptions.Discard);
        device.SetVertexBuffer(vertices);
        device.Indices = indices;
    }

    private void Grow(int quads)
    {
        vertices?.Dispose();
        indices?.Dispose();
        vertices = new DynamicVertexBuffer(
            device,
            VertexPositionColorTexture.VertexDeclaration,
            quads * 4,
            BufferUsage.WriteOnly
        );
        indices = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, quads * 6, BufferUsage.WriteOnly);
        int[] indexData = new int[quads * 6];
        // Quad 1 gets 4, 5, 6, 6, 7, 4: two triangles along a shared diagonal. The pattern doesn't
        // depend on the list, so it is written only when the buffers grow.
        for (int quad = 0; quad < quads; quad++)
        for (int i = 0; i < 6; i++)
            indexData[quad * 6 + i] = quad * 4 + (i < 3 ? i : (i - 1) % 4);
        indices.SetData(indexData);
    }
}
