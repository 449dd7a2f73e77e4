using Marchwyn.Desktop;
using Marchwyn.Desktop.Art.Film;
using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Desktop.Art.Puppets;
using Marchwyn.Desktop.Art.Sounds;
using Marchwyn.Server;

// started by a game that found no server on this machine
if (args is ["--embedded", ..])
    return await ServerProgram.RunAsync(args);

// what artists start the program for besides playing; each knows its own word
Func<string[], bool>[] tools = [ContactSheet.Run, Specimen.Run, SoundSheet.Run, FilmStrip.Run];
if (tools.Any(tool => tool(args)))
    return 0;

return Launch.Run(args);
