// Measures what the game costs, in the order of this table: dotnet run -c Release --project tests/Speed [-- NAME ...]
// From "frame" on, a measurement opens a window.
using Marchwyn.Tests;
using Marchwyn.Tests.Speed;

Dictionary<string, Action> benchmarks = new()
{
    ["skills"] = SkillBenchmark.Run,
    ["step"] = StepBenchmark.Run,
    ["armies"] = ArmyBenchmark.Run,
    ["save"] = SaveBenchmark.Run,
    ["sound"] = SoundRecording.Run,
    ["trips"] = TripBenchmark.Run,
    ["bots"] = BotMatch.Run,
    ["frame"] = WindowBenchmarks.MeasureFrame,
    ["match"] = WindowBenchmarks.MeasureMatch,
    ["islands"] = WindowBenchmarks.MeasureIslands,
    ["entry"] = WindowBenchmarks.MeasureEntry,
    ["menus"] = WindowBenchmarks.MeasureMenus,
};
foreach (string name in args.Length > 0 ? args : [.. benchmarks.Keys])
    benchmarks[name]();
return Report.ExitCode;
