namespace Marchwyn.Desktop.Drawing;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>The window's pixels in memory, which are shown without a graphics card.</summary>
internal sealed unsafe partial class WindowSurface(IntPtr window)
{
    private const uint GetRendererName = 0x1F01;

    /// <summary>Four bytes for each pixel: blue, green, red, and one that is unused.</summary>
    private const uint ExpectedFormat = 0x16161804;

    private Surface* surface;

    public (int Width, int Height) Size => surface == null ? (1, 1) : (surface->Width, surface->Height);

    [StructLayout(LayoutKind.Sequential)]
    private struct Surface
    {
        public uint Flags;
        public uint* Format;
        public int Width;
        public int Height;
        public int Pitch;
        public byte* Pixels;
    }

    /// <summary>
    /// Returns the window's surface if its driver for graphics cards only imitates one, and if the system shows pixels
    /// from memory.
    /// </summary>
    public static WindowSurface? TryOpen(IntPtr window)
    {
        var getString = (delegate* unmanaged<uint, IntPtr>)GetFunction("glGetString");
        if (Marshal.PtrToStringAnsi(getString(GetRendererName))?.Contains("llvmpipe") != true)
            return null;
        // whoever closes that driver while it draws waits for ever, and it is still clearing the new window
        ((delegate* unmanaged<void>)GetFunction("glFinish"))();
        // otherwise the library would show the pixels through the same driver
        SetHint("SDL_FRAMEBUFFER_ACCELERATION", "0");
        var opened = new WindowSurface(window);
        opened.Begin();
        return opened.surface != null && *opened.surface->Format == ExpectedFormat ? opened : null;
    }

    /// <summary>Finds the surface for a frame, because it is a new one after the window's size changed.</summary>
    public void Begin() => surface = GetWindowSurface(window);

    /// <summary>Copies a part of the frame.</summary>
    public void Copy(PixelTexture frame, PixelBox box)
    {
        if (surface == null)
            return;
        for (int y = box.Top; y < box.Bottom; y++)
            new Span<uint>(frame.Pixels + y * frame.Stride + box.Left, box.Right - box.Left).CopyTo(
                new Span<uint>((uint*)(surface->Pixels + y * surface->Pitch) + box.Left, box.Right - box.Left)
            );
    }

    /// <summary>Shows the frame.</summary>
    public void Present() => _ = UpdateWindowSurface(window);

    [LibraryImport("SDL2", EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial IntPtr GetFunction(string name);

    [LibraryImport("SDL2", EntryPoint = "SDL_SetHint", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int SetHint(string name, string value);

    [LibraryImport("SDL2", EntryPoint = "SDL_GetWindowSurface")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial Surface* GetWindowSurface(IntPtr window);

    [LibraryImport("SDL2", EntryPoint = "SDL_UpdateWindowSurface")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int UpdateWindowSurface(IntPtr window);
}
