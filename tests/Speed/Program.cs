// Measures the cost of a fixed step, of a match's armies and of a frame, and reports on the bots:
// dotnet run -c Release --project tests/Speed [-- skills step armies bots frame]
// The frame needs a screen; on a machine without one, put "xvfb-run -a" before the line.
using System.Diagnostics;
using Marchwyn.Tests.Speed;

// first, while none of the skills' code has been compiled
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
if (IsWanted("bots"))
{
    Console.WriteLine("Ten minutes of eight bots:");
    Console.WriteLine($"  {BotMatch.Run(1)}");
}
if (!IsWanted("frame"))
    return 0;

Console.WriteLine(
    "A frame with ground, 1,500 soldiers and their shadows at 1280 x 720, at most 12 ms wanted on the software"
);
Console.WriteLine("renderer of 8 processors, and no allocation; the first picture within 2 s:");
string program = Path.Combine(
    AppContext.BaseDirectory,
    OperatingSystem.IsWindows() ? "Marchwyn.Desktop.exe" : "Marchwyn.Desktop"
);
using var window = Process.Start(
    new ProcessStartInfo(program, ["--scene", "speed", "--measure", "10"]) { RedirectStandardOutput = true }
)!; // null only when a process is reused
while (window.StandardOutput.ReadLine() is { } line)
    Console.WriteLine($"  {line}");
window.WaitForExit();
return window.ExitCode;

bool IsWanted(string part) => args.Length == 0 || args.Contains(part);
