using Marchwyn.Desktop;

// what colleagues start the program for besides playing; each knows its own word
Func<string[], bool>[] tools = [ContactSheet.Run, Specimen.Run, SoundSheet.Run];
if (tools.Any(tool => tool(args)))
    return 0;

return Launch.Run(args);
