// Measures the cost of a fixed step, of a match's armies and of a frame, and reports on the bots:
// dotnet run -c Release --project tests/Speed [-- skills step armies save bots frame match]
// The last two need a screen; without one, put xvfb-run -a -s "-screen 0 1920x1080x24" before the line.
using System.Diagnostics;
using Marchwyn.Tests.Speed;

// first, while no skill has been used
if (IsWanted("skills"))
{
    Console.WriteLine("Eight armies of 400 with epic cards, without a window; at most 33 ms wanted for a frame, and");
    Console.WriteLine("10 ms for a second; only frames in which something happens may allocate:");
    foreach (string result in SkillBenchmark.Run())
        Console.WriteLine($"  {result}");
}
if (IsWanted("step"))
{
    Console.WriteLine("A fixed step with 600 shapes and 500 components, at most 0.3 ms wanted:");
    Console.WriteLine($"  {StepBenchmark.Run()}");
}
if (IsWanted("armies"))
{
    Console.WriteLine("A second of eight armies with 400 soldiers each, without a window, at most 20 ms wanted:");
    Console.WriteLine($"  {ArmyBenchmark.Run()}");
}
if (IsWanted("save"))
{
    Console.WriteLine("Saving a change of belongings, on the main thread, at most 1 ms wanted:");
    Console.WriteLine($"  {SaveBenchmark.Run()}");
}
if (IsWanted("bots"))
{
    Console.WriteLine("Ten minutes of eight bots:");
    Console.WriteLine($"  {BotMatch.Run(1)}");
}
int exitCode = 0;
if (IsWanted("frame"))
{
    Console.WriteLine(
        "A frame with ground, 1,500 soldiers and their shadows at 1280 x 720, at most 12 ms wanted on the software"
    );
    Console.WriteLine("renderer of 8 processors, and no allocation; the first picture within 2 s:");
    MeasureWindow("speed", "1280x720", 10);
}
if (IsWanted("match"))
{
    Console.WriteLine("A frame of a match with the whole HUD and eight armies that fight with skills, on the same");
    Console.WriteLine("renderer; at 1280 x 720 at most 8 ms wanted on average:");
    MeasureWindow("battle", "1280x720", 20);
    Console.WriteLine("At 1920 x 1080 at most 16.7 ms wanted at the 99th percentile:");
    MeasureWindow("battle", "1920x1080", 20);
}
return exitCode;

bool IsWanted(string part) => args.Length == 0 || args.Contains(part);

void MeasureWindow(string scene, string size, int seconds)
{
    string program = Path.Combine(
        AppContext.BaseDirectory,
        OperatingSystem.IsWindows() ? "Marchwyn.Desktop.exe" : "Marchwyn.Desktop"
    );
    string[] arguments = ["--scene", scene, "--size", size, "--measure", $"{seconds}"];
    using var window = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!; // null only when a process is reused
    while (window.StandardOutput.ReadLine() is { } line)
        Console.WriteLine($"  {line}");
    window.WaitForExit();
    exitCode |= window.ExitCode;
}
