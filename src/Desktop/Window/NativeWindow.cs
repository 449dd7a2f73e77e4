namespace Marchwyn.Desktop.Window;

using System.Drawing;
using System.Numerics;
using System.Runtime.InteropServices;
using Marchwyn.Desktop.Art.Baking;

/// <summary>
/// Exposes what the native window library knows and the framework doesn't: every mouse event in order, even during long
/// frames, the minimised state, and the display's refresh rate.
/// </summary>
internal sealed partial class NativeWindow : IDisposable
{
    private const uint WindowEvent = 0x200,
        MouseMoved = 0x400,
        MousePressed = 0x401,
        MouseReleased = 0x402,
        MouseWheel = 0x403,
        KeyPressed = 0x300,
        KeyReleased = 0x301;
    private const byte Minimised = 7,
        Maximised = 8,
        Restored = 9,
        FocusGained = 12,
        FocusLost = 13;
    private const byte LeftButton = 1;

    // the place of the letter A on a Latin keyboard; the others follow in the alphabet's order
    private const int PlaceOfA = 4;
    private const uint ErrorMessage = 0x10;
    private const uint MaximisedFlag = 0x80;

    private readonly EventWatch watch;
    private readonly IntPtr watchPointer;
    private bool isPressed;
    private bool hasMissedRelease;

    static NativeWindow() =>
        NativeLibrary.SetDllImportResolver(
            typeof(NativeWindow).Assembly,
            static (name, assembly, search) =>
                name != "SDL2"
                    ? 0
                    : NativeLibrary.Load(
                        OperatingSystem.IsWindows() ? "SDL2.dll"
                            : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib"
                            : "libSDL2-2.0.so.0",
                        assembly,
                        search
                    )
        );

    public NativeWindow()
    {
        watch = Watch;
        watchPointer = Marshal.GetFunctionPointerForDelegate(watch);
        AddEventWatch(watchPointer, 0);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate int EventWatch(IntPtr data, IntPtr sdlEvent);

    public event Action<Vector2>? Moved;
    public event Action<bool, Vector2>? Pressed;
    public event Action<float>? WheelScrolled;
    public event Action? LostFocus;

    /// <summary>
    /// A key went down or up whose place is that of this letter, which the player's own keyboard doesn't have: Russian,
    /// Greek and many others.
    /// </summary>
    public event Action<bool, char>? MissingLetterPressed;

    public bool IsMinimised { get; private set; }

    /// <summary>Keeps the display from dimming and sleeping; initially true.</summary>
    public bool KeepsScreenOn
    {
        get => IsScreenSaverEnabled() == 0;
        set
        {
            if (value == KeepsScreenOn)
                return;
            if (value)
                DisableScreenSaver();
            else
                EnableScreenSaver();
        }
    }

    /// <summary>False if the library found no desktop and would silently render off-screen.</summary>
    public static bool HasDisplay =>
        Marshal.PtrToStringUTF8(GetCurrentVideoDriver()) is not ("offscreen" or "dummy" or "evdev" or null)
        || System.Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is not null;

    /// <summary>1280 x 720 points, which Windows draws larger on a scaled screen, or less where that has no room.</summary>
    public static Size DefaultSize
    {
        get
        {
            var size = new SizeF(1280, 720);
            // a screen of just this size is a handheld's or a television's, where windows have no title
            if (GetUsableBounds(0, out var screen) != 0 || new SizeF(screen.Width, screen.Height) == size)
                return size.ToSize();
            float scale = 1;
            if (OperatingSystem.IsWindows() && GetDisplayDpi(0, out _, out float dpi, out _) == 0)
                scale = Math.Max(1, dpi / 96);
            // leaves room for the window's title
            float limit = Math.Min(screen.Width / size.Width, screen.Height * 0.95f / size.Height);
            return (size * Math.Min(scale, limit)).ToSize();
        }
    }

    /// <summary>
    /// Asks Windows for the screen's real pixels, before the window opens. Otherwise it takes the game for an old
    /// program, and enlarges its picture on scaled screens, which blurs it.
    /// </summary>
    public static void UseRealPixels() => SetHint("SDL_WINDOWS_DPI_AWARENESS", "permonitorv2");

    /// <summary>
    /// A call that fails on an X server ends the process, unless somebody handles the error. A broken graphics driver
    /// makes such calls, and the player should still read what is wrong.
    /// </summary>
    public static unsafe void SurviveDisplayErrors()
    {
        if (
            OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libX11.so.6", out nint library)
            && NativeLibrary.TryGetExport(library, "XSetErrorHandler", out nint setHandler)
        )
            ((delegate* unmanaged<delegate* unmanaged<nint, nint, int>, nint>)setHandler)(&Ignore);

        [UnmanagedCallersOnly]
        static int Ignore(nint display, nint error) => 0;
    }

    /// <summary>The handle under which Windows itself knows the window.</summary>
    public static unsafe nint GetWindowsHandle(IntPtr window)
    {
        // the library's version, the kind of window at offset 4, and the handle at 8
        byte* info = stackalloc byte[128];
        GetVersion(info);
        return GetWindowInfo(window, info) != 0 ? *(nint*)(info + 8) : 0;
    }

    /// <summary>The refresh rate of the window's display; 60 if it is unknown.</summary>
    public static int RefreshRate(IntPtr window) =>
        GetCurrentDisplayMode(Math.Max(0, GetWindowDisplayIndex(window)), out var mode) == 0 && mode.RefreshRate > 0
            ? mode.RefreshRate
            : 60;

    public static bool IsMaximised(IntPtr window) => (GetWindowFlags(window) & MaximisedFlag) != 0;

    public static unsafe void SetIcon(IntPtr window, BakedImage image)
    {
        const uint Rgba = 0x16762004;
        fixed (byte* pixels = image.Pixels)
        {
            IntPtr surface = CreateSurface((IntPtr)pixels, image.Width, image.Height, 32, image.Width * 4, Rgba);
            SetWindowIcon(window, surface);
            FreeSurface(surface);
        }
    }

    /// <summary>Shows a message in a window of its own, and waits until it is closed.</summary>
    public static void ShowError(string message) => ShowMessageBox(ErrorMessage, "Marchwyn", message, 0);

    public static bool TrySetClipboard(string text) => SetClipboardText(text) == 0;

    public void Dispose()
    {
        DeleteEventWatch(watchPointer, 0);
        GC.KeepAlive(watch);
    }

    private int Watch(IntPtr data, IntPtr sdlEvent)
    {
        switch ((uint)Marshal.ReadInt32(sdlEvent))
        {
            case WindowEvent when Marshal.ReadByte(sdlEvent, 12) is Minimised or Maximised or Restored:
                IsMinimised = Marshal.ReadByte(sdlEvent, 12) == Minimised;
                break;
            case WindowEvent when Marshal.ReadByte(sdlEvent, 12) == FocusLost:
                LostFocus?.Invoke();
                break;
            case WindowEvent when Marshal.ReadByte(sdlEvent, 12) == FocusGained:
                hasMissedRelease = isPressed && (GetGlobalMouseState(out _, out _) & 1) == 0;
                break;
            case MouseMoved:
                Moved?.Invoke(ReadPosition(sdlEvent));
                break;
            case MousePressed or MouseReleased when Marshal.ReadByte(sdlEvent, 16) == LeftButton:
                HandleButton(Marshal.ReadInt32(sdlEvent) == MousePressed, ReadPosition(sdlEvent));
                break;
            case MouseWheel:
                WheelScrolled?.Invoke(BitConverter.Int32BitsToSingle(Marshal.ReadInt32(sdlEvent, 32)));
                break;
            case KeyPressed or KeyReleased:
                HandleKey(Marshal.ReadInt32(sdlEvent) == KeyPressed, place: Marshal.ReadInt32(sdlEvent, 16));
                break;
        }
        return 1;
    }

    private void HandleButton(bool isDown, Vector2 position)
    {
        // the library still takes the button for pressed, and has left out the click's first half
        if (hasMissedRelease && !isDown)
            Pressed?.Invoke(true, position);
        (isPressed, hasMissedRelease) = (isDown, false);
        Pressed?.Invoke(isDown, position);
    }

    private void HandleKey(bool isPressed, int place)
    {
        char letter = (char)('a' + place - PlaceOfA);
        if (letter is >= 'a' and <= 'z' && GetPlaceOfKey(letter) == 0)
            MissingLetterPressed?.Invoke(isPressed, letter);
    }

    private static Vector2 ReadPosition(IntPtr sdlEvent) =>
        new(Marshal.ReadInt32(sdlEvent, 20), Marshal.ReadInt32(sdlEvent, 24));
}
