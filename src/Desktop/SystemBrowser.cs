/*
 * Hands an address to the system's shell, which picks the program for it; if none can be started,
 * that is logged and not thrown.
 */
namespace Marchwyn.Desktop;

using System.ComponentModel;
using System.Diagnostics;
using Marchwyn.Engine.Runtime;

internal static class SystemBrowser
{
    public static void Open(Uri address)
    {
        try
        {
            Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception exception)
        {
            Log.Info($"no browser opens {address.Host}: {exception.Message}");
        }
    }
}
