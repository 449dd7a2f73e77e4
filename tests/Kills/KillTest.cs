namespace Marchwyn.Tests.Kills;

/// <summary>
/// Kills a playing game again and again. A run is deterministic, so it is played a second time, undisturbed, from a
/// copy of its profile. The books balance if the restarted game owns exactly what the undisturbed one owned between
/// two steps, no earlier than its last pause, and then receives each waiting reward once.
/// </summary>
public sealed class KillTest(int seed)
{
    internal const int KillsPerProfile = 25;
    private const int MaxSteps = 200;
    private const int MaxDelayMilliseconds = 10;

    private readonly Random random = new(seed);
    private readonly SortedDictionary<string, int> actions = [];
    private int killCount;
    private int killsInWrites;
    private int killsWithWaitingRewards;
    private int killsWithQueuedGifts;

    public List<string> Failures { get; } = [];

    public void Run(int kills)
    {
        string root = Directory.CreateTempSubdirectory("kills").FullName;
        try
        {
            for (; killCount < kills; killCount++)
                KillOnce(Path.Combine(root, $"{killCount / KillsPerProfile}"), Path.Combine(root, "copy"));
        }
        finally
        {
            Directory.Delete(root, recursive: true);
        }
    }

    public override string ToString() =>
        $"""
            seed {seed}: {killCount} kills, {Failures.Count} with unbalanced books
            {killsInWrites} in the middle of a write, {killsWithWaitingRewards} with rewards waiting, {killsWithQueuedGifts} with gifts queued
            {string.Join(", ", actions.Select(static action => $"{action.Value} {action.Key}"))}
            {string.Join('\n', Failures)}
            """;

    private static void CopyProfile(string from, string to)
    {
        if (Directory.Exists(to))
            Directory.Delete(to, recursive: true);
        Directory.CreateDirectory(to);
        foreach (var file in Directory.CreateDirectory(from).GetFiles())
            file.CopyTo(Path.Combine(to, file.Name));
    }

    private void KillOnce(string profile, string copy)
    {
        int run = seed * KillsPerProfile + killCount;
        CopyProfile(profile, copy);
        var delay = TimeSpan.FromMilliseconds(random.Next(MaxDelayMilliseconds));
        int lastStep = Victim.Kill(profile, run, random.Next(MaxSteps), delay);
        if (File.Exists(Path.Combine(profile, "preferences.next.json")))
            killsInWrites++;
        var allowed = Replay(copy, run, lastStep);

        CopyProfile(profile, copy);
        using var restarted = new Session(copy, run);
        restarted.Step();
        var (loaded, paid) = (restarted.LoadedBelongings, Belongings.Read());
        if (loaded.HasWaitingRewards)
            killsWithWaitingRewards++;
        if (loaded.HasQueuedGifts)
            killsWithQueuedGifts++;
        if (!allowed.Contains(loaded))
            Failures.Add(
                $"run {run}, step {lastStep}: never owned; the nearest differs in {allowed.Select(loaded.Compare).MinBy(static text => text.Length)}"
            );
        else if (paid.HasWaitingRewards || paid.Totals != loaded.Totals)
            Failures.Add($"run {run}, step {lastStep}: the waiting rewards turned {loaded.Totals} into {paid.Totals}");
    }

    /// <summary>What the player owned after each step since the last one that waited for the disk.</summary>
    private List<Belongings> Replay(string profile, int run, int lastStep)
    {
        using var session = new Session(profile, run);
        List<Belongings> states = [];
        for (int step = 0; step <= lastStep; step++)
        {
            string action = session.Step();
            actions[action] = actions.GetValueOrDefault(action) + 1;
            if (step == 0)
                states.Add(session.LoadedBelongings);
            // the last step may not have ended
            if (action == nameof(PlayerActions.Pause) && step < lastStep)
                states.Clear();
            states.Add(Belongings.Read());
        }
        return states;
    }
}
