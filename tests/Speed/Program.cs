// Measures the cost of a fixed step, of a match's armies and of a frame, and reports on the bots:
// dotnet run -c Release --project tests/Speed [-- skills step armies save sound bots trips frame match islands entry menus]
// The last five need a screen; without one, put xvfb-run -a -s "-screen 0 1920x1080x24" before the line.
using System.Diagnostics;
using Marchwyn.Network;
using Marchwyn.Tests.Speed;

// first, while no skill has been used
if (IsWanted("skills"))
{
    Console.WriteLine("Eight armies of 400 with epic cards, without a window; at most 33 ms wanted for a frame, and");
    Console.WriteLine("10 ms for a second; only frames in which something happens may allocate:");
    foreach (string result in SkillBenchmark.Run())
        Console.WriteLine($"  {result}");
    Console.WriteLine($"  with nothing to fight or collect: {SkillBenchmark.RunApart()}");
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
if (IsWanted("sound"))
{
    Console.WriteLine("The sound of a whole match and of the menus; no clipping and under 3 % of a core wanted:");
    foreach (string result in SoundRecording.Run())
        Console.WriteLine($"  {result}");
}
if (IsWanted("bots"))
{
    foreach (string island in Arenas.LeagueArenas)
    {
        Console.WriteLine($"Ten minutes of eight bots on {island}:");
        Console.WriteLine($"  {BotMatch.Run(1, island)}");
    }
}
if (IsWanted("trips"))
{
    Console.WriteLine("Trips of armies of all sizes between random points; none may be caught:");
    foreach (string result in TripBenchmark.Run())
        Console.WriteLine($"  {result}");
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
if (IsWanted("islands"))
{
    Console.WriteLine("A frame of each island without armies; none may cost more than the first, the forest:");
    foreach (string tour in (string[])["island", "volcano", "thunder", "village"])
    {
        Console.WriteLine($" {tour}");
        MeasureWindow(tour, "1280x720", 15);
    }
}
if (IsWanted("entry"))
{
    var cache = Directory.CreateTempSubdirectory();
    Console.WriteLine("From Battle to the first step, at most 8 s wanted on an island's first visit:");
    RunWindow("--scene", "entry", "--cache", cache.FullName);
    Console.WriteLine("With cached art at most 4 s:");
    RunWindow("--scene", "entry", "--cache", cache.FullName);
    cache.Delete(recursive: true);
}
if (IsWanted("menus"))
{
    // a cache of its own: the player's is read-only while another window is open
    var cache = Directory.CreateTempSubdirectory();
    Console.WriteLine("The menus on the same renderer; wanted: the main screen within 3 s of the start, any screen or");
    Console.WriteLine("popup within 100 ms of its press, and no frame over 50 ms meanwhile:");
    RunWindow("--measure-menus", "--cache", cache.FullName);
    Console.WriteLine("Again, with all their art cached:");
    RunWindow("--measure-menus", "--cache", cache.FullName);
    cache.Delete(recursive: true);
}
return exitCode;

bool IsWanted(string part) => args.Length == 0 || args.Contains(part);

void MeasureWindow(string scene, string size, int seconds) =>
    RunWindow("--scene", scene, "--size", size, "--measure", $"{seconds}");

void RunWindow(params string[] arguments)
{
    string program = Path.Combine(
        AppContext.BaseDirectory,
        OperatingSystem.IsWindows() ? "Marchwyn.Desktop.exe" : "Marchwyn.Desktop"
    );
    using var window = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!; // null only when a process is reused
    while (window.StandardOutput.ReadLine() is { } line)
        Console.WriteLine($"  {line}");
    window.WaitForExit();
    exitCode |= window.ExitCode;
}
