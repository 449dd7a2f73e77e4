/*
 * Declares the SDL2 entry points and the structs they fill, for the wrappers in the rest of the
 * class. The resolver that the static constructor registers turns the name SDL2 into the
 * platform's library file; it serves the whole assembly, so imports of SDL2 in other classes rely
 * on it too. Results follow the C library: many functions return 0 for success, but some return a
 * truth value, where 0 means no.
 */
namespace Marchwyn.Desktop.Window;

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>The functions of the window library that it calls.</summary>
internal sealed partial class NativeWindow
{
    [LibraryImport("SDL2", EntryPoint = "SDL_MaximizeWindow")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    public static partial void Maximise(IntPtr window);

    [LibraryImport("SDL2", EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int SetClipboardText(string text);

    /// <summary>
    /// Returns a truth value: 0 means that the hint was not set.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_SetHint", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int SetHint(string name, string value);

    [LibraryImport("SDL2", EntryPoint = "SDL_ShowSimpleMessageBox", StringMarshalling = StringMarshalling.Utf8)]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int ShowMessageBox(uint kind, string title, string message, IntPtr window);

    /// <summary>
    /// 0 means success. DefaultSize divides the horizontal value by 96, so 144 gives a scale of
    /// 1.5.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetDisplayDPI")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetDisplayDpi(int display, out float diagonal, out float horizontal, out float vertical);

    /// <summary>
    /// Writes three bytes: major, minor and patch number.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetVersion")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe partial void GetVersion(byte* version);

    /// <summary>
    /// Non-zero means success. The buffer must begin with the version from GetVersion, or the call
    /// fails.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetWindowWMInfo")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe partial int GetWindowInfo(IntPtr window, byte* info);

    /// <summary>
    /// The area without taskbars and the like; the bounds only count if the result is 0.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetDisplayUsableBounds")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetUsableBounds(int display, out Bounds bounds);

    /// <summary>The buttons that are really down, one bit each, beginning with the left one.</summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetGlobalMouseState")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial uint GetGlobalMouseState(out int x, out int y);

    /// <summary>
    /// KeepsScreenOn is the reverse of this: 0 means that the display is kept on.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_IsScreenSaverEnabled")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int IsScreenSaverEnabled();

    [LibraryImport("SDL2", EntryPoint = "SDL_EnableScreenSaver")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void EnableScreenSaver();

    [LibraryImport("SDL2", EntryPoint = "SDL_DisableScreenSaver")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void DisableScreenSaver();

    /// <summary>
    /// The library keeps the bare function pointer, which the garbage collector can't see, so the
    /// delegate behind it must stay referenced until DeleteEventWatch.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_AddEventWatch")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void AddEventWatch(IntPtr watch, IntPtr data);

    /// <summary>0 if the current keyboard layout has no key that types this character.</summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetScancodeFromKey")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetPlaceOfKey(int character);

    /// <summary>
    /// Finds the watch by both values, so they must be the same as those given to AddEventWatch.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_DelEventWatch")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void DeleteEventWatch(IntPtr watch, IntPtr data);

    /// <summary>
    /// One bit for each state; IsMaximised tests 0x80.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetWindowFlags")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial uint GetWindowFlags(IntPtr window);

    /// <summary>
    /// Negative on failure, which RefreshRate turns into display 0.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetWindowDisplayIndex")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetWindowDisplayIndex(IntPtr window);

    /// <summary>
    /// 0 means success, yet the refresh rate can still be 0 for unknown; RefreshRate checks both.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetCurrentDisplayMode")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial int GetCurrentDisplayMode(int display, out DisplayMode mode);

    /// <summary>
    /// The text belongs to the library, so it comes as a pointer to be copied and not freed. It is
    /// null while no video driver is running.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_GetCurrentVideoDriver")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial IntPtr GetCurrentVideoDriver();

    /// <summary>
    /// The surface uses the caller's pixels without copying them, so SetIcon keeps them pinned
    /// until FreeSurface. The pitch is the length of a row in bytes: 256 pixels of 32 bits make
    /// 1024.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_CreateRGBSurfaceWithFormatFrom")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial IntPtr CreateSurface(
        IntPtr pixels,
        int width,
        int height,
        int depth,
        int pitch,
        uint format
    );

    /// <summary>
    /// Takes its own copy, so the surface can be freed right after.
    /// </summary>
    [LibraryImport("SDL2", EntryPoint = "SDL_SetWindowIcon")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void SetWindowIcon(IntPtr window, IntPtr surface);

    [LibraryImport("SDL2", EntryPoint = "SDL_FreeSurface")]
    [UnmanagedCallConv(CallConvs = [typeof(CallConvCdecl)])]
    private static partial void FreeSurface(IntPtr surface);

    /// <summary>
    /// Order and sizes of the fields must match SDL_DisplayMode, as the library writes straight
    /// into it: 24 bytes with 64-bit pointers.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct DisplayMode
    {
        public uint Format;
        public int Width,
            Height,
            RefreshRate;
        public IntPtr Driver;
    }

    /// <summary>
    /// Matches SDL_Rect: four integers, 16 bytes, in this order.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Bounds
    {
        public int X,
            Y,
            Width,
            Height;
    }
}
