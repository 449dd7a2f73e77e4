namespace Marchwyn.Desktop;

using System.Runtime.InteropServices;
using System.Runtime.Versioning;

/// <summary>
/// On Windows the published game has no console of its own, which would open beside its window. Started from one, it
/// prints there: help, mistakes in options and its log.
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
