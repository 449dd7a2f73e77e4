using System.CommandLine;
using System.Globalization;
using Marchwyn.Desktop;
using Marchwyn.Server;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

// a game that finds no server on this machine starts this program again as one
if (args is ["--embedded", ..])
    return await ServerProgram.RunAsync(args);

if (OperatingSystem.IsWindows())
    ParentConsole.Attach();
FaultTolerantWriter.UseForConsole();

// a crash must stay a crash, with its stack trace and the runtime's exit code
return CommandLine
    .Build(Launcher.Run)
    .Parse(args)
    .Invoke(new InvocationConfiguration { EnableDefaultExceptionHandler = false });
