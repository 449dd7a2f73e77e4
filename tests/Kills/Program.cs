// Kills the game at random moments while it earns and spends, and checks each time that the books balance:
// dotnet run -c Release --project tests/Kills [-- KILLS [SEED]]
using Marchwyn.Tests;
using Marchwyn.Tests.Kills;

if (args is [Victim.Command, var folder, var run])
    Victim.PlayUntilKilled(folder, int.Parse(run));

var output = Console.Out;

// the game's own log
Console.SetOut(TextWriter.Null);
int kills = args.Length > 0 ? int.Parse(args[0]) : 1000;
var test = new KillTest(seed: args.Length > 1 ? int.Parse(args[1]) : Random.Shared.Next(1_000_000));
test.Run(kills);
Console.SetOut(output);
Report.Title("Killing the game while it earns and spends");
Report.AtMost($"unbalanced books after {kills} kills", test.Failures.Count, 0, "0");
Console.WriteLine(test);
return Report.ExitCode;
