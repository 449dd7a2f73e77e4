namespace Marchwyn.Tests.Speed;

/// <summary>Times what a player sees and waits for. The goals hold for the software renderer of 8 processors.</summary>
internal static class WindowBenchmarks
{
    public static void MeasureFrame()
    {
        Report.Title("A frame with ground, 1,500 soldiers and their shadows, 1280 x 720");
        var window = Play("speed", "1280x720", 10);
        Report.AtMost("average", window.Read("# ms on average"), 12, "0.0 ms");
        Report.AtLeast("frames that allocate nothing", window.Read("# of 100 allocated nothing") / 100, 1);
    }

    public static void MeasureMatch()
    {
        Report.Title("A frame of a match with the whole HUD and eight armies that fight with skills");
        var small = Play("battle", "1280x720", 20);
        Report.AtMost("average at 1280 x 720", small.Read("# ms on average"), 7.3, "0.0 ms");
        var large = Play("battle", "1920x1080", 20);
        Report.AtMost("99 of 100 at 1920 x 1080", large.Read("# at the 99th"), 16.7, "0.0 ms");
    }

    public static void MeasureIslands()
    {
        // the same scene takes up to twice as long in some runs: three in turns, of which the fastest count
        string[] islands = ["island", "volcano", "thunder", "village"];
        var fastest = islands.ToDictionary(static island => island, static _ => double.MaxValue);
        Report.Title("A frame of each island without armies, beside the forest's");
        for (int i = 0; i < 3; i++)
            foreach (string island in islands)
                fastest[island] = Math.Min(fastest[island], Play(island, "1280x720", 5).Read("# median"));
        // the least that can be told from chance: 3 % of the time that a frame has
        foreach (string island in islands.Skip(1))
            Report.AtMost(island, fastest[island], fastest["island"] + 0.5, "0.00 ms");
    }

    public static void MeasureEntry()
    {
        var cache = Directory.CreateTempSubdirectory();
        Report.Title("From Battle to the first step, on the slowest island");
        ReportEntry("first visit", 8);
        ReportEntry("later", 4);
        cache.Delete(recursive: true);

        void ReportEntry(string visit, double goal)
        {
            var window = new GameWindow("--scene", "entry", "--cache", cache.FullName);
            Report.AtMost(visit, window.Read("first step after # s"), goal, "0.0 s");
        }
    }

    public static void MeasureMenus()
    {
        // a cache of its own: the player's is read-only while another window is open
        var cache = Directory.CreateTempSubdirectory();
        string[] options = ["--measure-menus", "--cache", cache.FullName];
        Report.Title("The first start");
        Report.AtMost("first picture", new GameWindow(options).Read("first picture after # s"), 2, "0.00 s");
        Report.Title("Later starts");
        var window = new GameWindow(options);
        Report.AtMost("first picture", window.Read("first picture after # s"), 2, "0.00 s");
        Report.AtMost("main screen", window.Read("main screen after # s"), 3, "0.00 s");
        Report.AtMost("slowest screen or popup, from its press", window.Read("shown after # ms"), 100, "0 ms");
        Report.AtMost("longest frame meanwhile", window.Read("worst frame # ms"), 50, "0 ms");
        cache.Delete(recursive: true);
    }

    private static GameWindow Play(string scene, string size, int seconds) =>
        new("--scene", scene, "--size", size, "--measure", $"{seconds}");
}
