namespace Marchwyn.Desktop.Window;

using System.Runtime.InteropServices;
using System.Runtime.Versioning;

/// <summary>
/// Keeps the game running while its window is moved, resized or its menu is open. In that time Windows runs a loop of
/// its own inside the game's, which would stop a match for everybody if this player is its master. Only timers and
/// messages get through, so a timer runs the frames.
/// </summary>
[SupportedOSPlatform("windows")]
internal sealed partial class DragLoop : IDisposable
{
    private const uint Timer = 0x113,
        EnterMenu = 0x211,
        LeaveMenu = 0x212,
        EnterSizeOrMove = 0x231,
        LeaveSizeOrMove = 0x232;
    private const uint Milliseconds = 10;

    // any number that the window library doesn't use for its own timers
    private const nint Id = 0x4D41;

    private readonly nint window;
    private readonly Action runFrame;
    private readonly WindowProcedure procedure;
    private bool isInFrame;

    public DragLoop(nint window, Action runFrame)
    {
        (this.window, this.runFrame, procedure) = (window, runFrame, Handle);
        SetWindowSubclass(window, Marshal.GetFunctionPointerForDelegate(procedure), Id, 0);
    }

    private delegate nint WindowProcedure(nint window, uint message, nint wide, nint data, nint id, nint reference);

    public void Dispose()
    {
        RemoveWindowSubclass(window, Marshal.GetFunctionPointerForDelegate(procedure), Id);
        GC.KeepAlive(procedure);
    }

    private nint Handle(nint target, uint message, nint wide, nint data, nint id, nint reference)
    {
        switch (message)
        {
            case EnterSizeOrMove or EnterMenu:
                SetTimer(window, Id, Milliseconds, 0);
                break;
            case LeaveSizeOrMove or LeaveMenu:
                KillTimer(window, Id);
                break;
            case Timer when wide == Id:
                RunFrame();
                return 0;
        }
        return DefSubclassProc(target, message, wide, data);
    }

    private void RunFrame()
    {
        // a message that a frame waits for can bring the next timer
        if (isInFrame)
            return;
        isInFrame = true;
        try
        {
            runFrame();
        }
        finally
        {
            isInFrame = false;
        }
    }

    [LibraryImport("comctl32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool SetWindowSubclass(nint window, nint procedure, nint id, nint reference);

    [LibraryImport("comctl32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool RemoveWindowSubclass(nint window, nint procedure, nint id);

    [LibraryImport("comctl32")]
    private static partial nint DefSubclassProc(nint window, uint message, nint wide, nint data);

    [LibraryImport("user32")]
    private static partial nint SetTimer(nint window, nint id, uint milliseconds, nint procedure);

    [LibraryImport("user32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool KillTimer(nint window, nint id);
}
