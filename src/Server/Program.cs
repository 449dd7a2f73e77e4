using System.Globalization;
using Marchwyn.Server;

// numbers on the command line look the same everywhere
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
return await ServerProgram.RunAsync(args);
