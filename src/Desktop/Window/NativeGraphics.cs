namespace Marchwyn.Desktop.Window;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

/// <summary>Calls OpenGL for what the framework can't ask of it. Only a software renderer gains from it.</summary>
internal static unsafe partial class NativeGraphics
{
    private const uint Target2D = 0x0DE1,
        BoundTarget2D = 0x8069,
        Rgba = 0x1908,
        Bgra = 0x80E1,
        UnsignedByte = 0x1401,
        RendererName = 0x1F01;

    private static readonly delegate* unmanaged<void> Flush = (delegate* unmanaged<void>)GetFunction("glFlush");
    private static readonly delegate* unmanaged<uint, int*, void> GetInteger = (delegate* unmanaged<
        uint,
        int*,
        void>)GetFunction("glGetIntegerv");
    private static readonly delegate* unmanaged<uint, int, void> BindTexture = (delegate* unmanaged<
        uint,
        int,
        void>)GetFunction("glBindTexture");
    private static readonly delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void> SetImage =
        (delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)GetFunction("glTexImage2D");

    /// <summary>Whether the processor draws, because there is no graphics card or no driver for it.</summary>
    public static bool DrawsInSoftware { get; } =
        Marshal
            .PtrToStringAnsi(((delegate* unmanaged<uint, IntPtr>)GetFunction("glGetString"))(RendererName))
            ?.Contains("llvmpipe") == true;

    /// <summary>Lets the graphics driver begin with what has been submitted so far, without waiting for it.</summary>
    public static void FlushDrawing() => Flush();

    /// <summary>
    /// Creates an empty texture whose bytes are in the screen's order. A software renderer has a faster way to draw the
    /// ground and upright sprites from these. Fill it by rectangles: without one, the framework changes the order back.
    /// </summary>
    public static Texture2D CreateTexture(GraphicsDevice device, int width, int height)
    {
        var texture = new Texture2D(device, width, height);
        int bound;
        GetInteger(BoundTarget2D, &bound);
        BindTexture(Target2D, GetName(texture));
        SetImage(Target2D, 0, Rgba, width, height, 0, Bgra, UnsignedByte, null);
        BindTexture(Target2D, bound);
        return texture;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "glTexture")]
    private static extern ref int GetName(Texture texture);

    [LibraryImport("SDL2", EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial IntPtr GetFunction(string name);
}
