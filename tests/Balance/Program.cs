// Measures whether the game is fair and fun, in real matches without a window:
// dotnet run -c Release --project tests/Balance [-- newcomer veteran missions largest month road cards heroes] [matches=300] [months=20] [lives=9] [processes=N]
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

// with a third of the matches, months or lives, much is a matter of luck: an army of 400, the last league
int matches = Read("matches", 300);
int processes = Read("processes", Environment.ProcessorCount);
var figures = new MatchFigures(matches, processes);
if (IsWanted("newcomer"))
    figures.ReportNewcomer();
if (IsWanted("veteran"))
    figures.ReportVeteran();
if (IsWanted("missions"))
    figures.ReportMissions();
if (IsWanted("largest"))
    figures.ReportLargest();
if (IsWanted("month"))
    figures.ReportMonth(Read("months", 20));
if (IsWanted("road"))
    figures.ReportRoad(Read("lives", 9));
var skills = new SkillFigures(matches / 6, processes);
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
