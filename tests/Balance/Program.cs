// Measures whether the game is fair and fun, in real matches without a window:
// dotnet run -c Release --project tests/Balance [-- newcomer veteran missions largest month road cards heroes] [matches=100] [months=5] [lives=3] [processes=4]
using System.Diagnostics;
using Marchwyn.Tests;
using Marchwyn.Tests.Balance;

// the figures would drown in it: each of the many games reports that it has no server
Console.SetError(TextWriter.Null);

if (args.Contains(GameWorkers.WorkerArgument))
{
    GameWorkers.Serve();
    return 0;
}
var clock = Stopwatch.StartNew();
var figures = new MatchFigures(Read("matches", 100), Read("processes", 4));
if (IsWanted("newcomer"))
    figures.ReportNewcomer();
if (IsWanted("veteran"))
    figures.ReportVeteran();
if (IsWanted("missions"))
    figures.ReportMissions();
if (IsWanted("largest"))
    figures.ReportLargest();
if (IsWanted("month"))
    figures.ReportMonth(Read("months", 5));
if (IsWanted("road"))
    figures.ReportRoad(Read("lives", 3));
var skills = new SkillFigures(Read("matches", 100) / 2, Read("processes", 4));
if (IsWanted("cards"))
    skills.ReportCards();
if (IsWanted("heroes"))
    skills.ReportHeroes();
Console.WriteLine($"\n{Report.Missed} goals missed, after {clock.Elapsed.TotalMinutes:0.0} min");
return Report.ExitCode;

bool IsWanted(string figure) => args.All(static arg => arg.Contains('=')) || args.Contains(figure);

int Read(string name, int standard) =>
    args.FirstOrDefault(arg => arg.StartsWith(name + '=')) is { } option
        ? int.Parse(option[(name.Length + 1)..])
        : standard;
