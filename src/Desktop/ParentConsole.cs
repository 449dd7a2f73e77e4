namespace Marchwyn.Desktop;

using System.Runtime.InteropServices;
using System.Runtime.Versioning;

/// <summary>
/// On Windows the published game has no console of its own, because that would open a second window. When it is started
/// from a console, it prints its help, mistakes in options and its log there.
/// </summary>
[SupportedOSPlatform("windows")]
internal static partial class ParentConsole
{
    private const uint ParentProcess = uint.MaxValue;

    public static void Attach() => AttachConsole(ParentProcess);

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
