namespace Marchwyn.Desktop.Window;

using System.Runtime.InteropServices;

/// <summary>
/// Hears when a logout, Ctrl+C or a closed terminal asks the program to end, so that it ends like a closed window.
/// </summary>
internal sealed class ExitSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;
    private volatile bool haveCome;

    public ExitSignals() =>
        registrations = [
            .. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal =>
                PosixSignalRegistration.Create(signal, Handle)
            ),
        ];

    public bool HaveCome => haveCome;

    public void Dispose()
    {
        // on Windows, this would wait for the handler
        if (!OperatingSystem.IsWindows() || !haveCome)
            Array.ForEach(registrations, static registration => registration.Dispose());
    }

    private void Handle(PosixSignalContext signal)
    {
        // a terminal that closes sends several, and none of them may interrupt the save
        signal.Cancel = true;
        haveCome = true;
        // Windows kills the process as soon as this returns, except after Ctrl+C
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
            Thread.Sleep(Timeout.Infinite);
    }
}
