return await Marchwyn.Server.ServerProgram.RunAsync(args);
