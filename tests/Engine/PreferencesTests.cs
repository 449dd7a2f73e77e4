/*
 * Tests that preferences survive restarts, damaged files and failed writes. Preferences is static,
 * so each test opens it on a temporary folder of its own, and opening the same folder again plays
 * the part of the next program start. The tests also touch the files directly: preferences.json is
 * the current save, preferences.last.json the one before, preferences.broken.json a damaged one
 * put aside, and preferences.next.json the one being written.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Data;
using Xunit;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;

    public void Dispose()
    {
        // Preferences must leave the folder before it is deleted, as its state outlives the test.
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Flushed_values_return_with_the_next_start_and_others_do_not()
    {
        Preferences.Open(folder);
        Preferences.Set("Name", "Åsa");
        // The largest values show that numbers are not squeezed through a smaller or less exact
        // type on their way to the file.
        Preferences.Set("Points", uint.MaxValue);
        Preferences.Set("Ticks", long.MaxValue);
        Preferences.Set("Share", 0.1f);
        Preferences.Set("Seen", true);
        Preferences.Set("Old", 1);
        Preferences.Delete("Old");
        Preferences.Flush();
        // Set after the flush, so the reopening must drop it.
        Preferences.Set("Name", "later");

        Preferences.Open(folder);

        Assert.Equal("Åsa", Preferences.GetText("Name"));
        Assert.Equal((uint.MaxValue, long.MaxValue), (Preferences.GetUInt("Points"), Preferences.GetLong("Ticks")));
        Assert.Equal((0.1f, true), (Preferences.GetFloat("Share"), Preferences.GetBool("Seen")));
        Assert.False(Preferences.Has("Old"));
        Assert.Equal(9, Preferences.GetInt("Old", 9));
    }

    [Fact]
    public void Background_flushes_write_the_values_of_their_moment_and_the_last_one_stays()
    {
        Preferences.Open(folder);
        for (int gold = 1; gold <= 200; gold++)
        {
            Preferences.Set("Gold", gold);
            Preferences.FlushInBackground();
            // Follows at once, while the write may still be under way: a writer that looked at the
            // live values would save -1. An older write that ends late must not replace a newer
            // one either.
            Preferences.Set("Gold", -1);
        }

        Preferences.Open(folder);

        Assert.Equal(200, Preferences.GetInt("Gold"));
    }

    [Fact]
    public void A_record_is_saved_as_it_was_set_and_cannot_change_while_it_is_written()
    {
        Preferences.Open(folder);
        var chest = new JSONObject { ["type"] = "Gold" };
        var record = new JSONObject { ["slots"] = JSONObject.CreateArray([chest]), ["missions"] = 2 };
        // Taken before the record is handed over, as the text to compare with later.
        string text = record.ToText();
        Preferences.SetRecord("Chests", record);

        // SetRecord locks the record itself, the array inside it and the chest inside that, even
        // through references held from before.
        Assert.Throws<InvalidOperationException>(() => record["missions"] = 3);
        Assert.Throws<InvalidOperationException>(() => record["slots"]!.Add(chest));
        Assert.Throws<InvalidOperationException>(() => chest["type"] = null);
        Assert.Equal(text, Preferences.GetText("Chests"));
        Preferences.Flush();
        Preferences.Open(folder);

        Assert.Equal(text, Preferences.GetText("Chests"));
    }

    /// <summary>Only Windows refuses to replace a file that is being read.</summary>
    [Fact]
    public void A_program_that_reads_the_file_for_a_moment_does_not_keep_it_from_being_saved()
    {
        Preferences.Open(folder);
        Preferences.Set("Gold", 1);
        Preferences.Flush();
        // OpenRead shares the file for reading only, so Windows refuses to replace it until the
        // stream is closed.
        using var scanner = File.OpenRead(Path.Combine(folder, "preferences.json"));
        Preferences.Set("Gold", 2);
        Preferences.FlushInBackground();
        // Closes the reader once after 100 milliseconds, while Flush is expected to keep trying.
        // The timer lives until Flush returns.
        using (var end = new Timer(_ => scanner.Dispose(), null, 100, Timeout.Infinite))
            Preferences.Flush();

        Preferences.Open(folder);

        Assert.Equal(2, Preferences.GetInt("Gold"));
    }

    /// <summary>
    /// An empty file, JSON that breaks off, and valid JSON that is not an object.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"Gold\": 3")]
    [InlineData("[]")]
    public void A_broken_file_is_put_aside_and_the_last_good_one_serves_also_after_the_next_save(string damage)
    {
        Preferences.Open(folder);
        // Two saves are needed: the second makes the first, with 1, the last good one.
        Preferences.Set("Gold", 1);
        Preferences.Flush();
        Preferences.Set("Gold", 2);
        Preferences.Flush();

        // The second round shows that the flush after a recovery did not put the damaged file in
        // the place of the last good one.
        for (int start = 0; start < 2; start++)
        {
            File.WriteAllText(Path.Combine(folder, "preferences.json"), damage);
            Preferences.Open(folder);
            Assert.Equal(1, Preferences.GetInt("Gold"));
            Preferences.Flush();
        }

        Assert.Equal(damage, File.ReadAllText(Path.Combine(folder, "preferences.broken.json")));
    }

    [Fact]
    public void A_broken_file_that_cannot_be_put_aside_neither_stops_the_start_nor_replaces_the_last_good_one()
    {
        File.WriteAllText(Path.Combine(folder, "preferences.json"), "{");
        File.WriteAllText(Path.Combine(folder, "preferences.last.json"), """{"Gold":1}""");
        // A folder of that name stands in the way of the file that would be put aside.
        Directory.CreateDirectory(Path.Combine(folder, "preferences.broken.json"));

        for (int start = 0; start < 2; start++)
        {
            Preferences.Open(folder);
            Assert.Equal(1, Preferences.GetInt("Gold"));
            Preferences.Flush();
            File.WriteAllText(Path.Combine(folder, "preferences.json"), "{");
        }
    }

    [Fact]
    public void Files_that_cannot_be_read_are_no_reason_to_begin_anew()
    {
        Preferences.Open(folder);
        for (int gold = 1; gold <= 2; gold++)
        {
            Preferences.Set("Gold", gold);
            Preferences.Flush();
        }
        string[] files = Directory.GetFiles(folder);
        Assert.Equal(2, files.Length);

        // File.Open without a share mode locks the file against other readers. Open must then
        // throw, since starting empty could later overwrite good values.
        FileStream[] backupProgram = [.. files.Select(static file => File.Open(file, FileMode.Open))];
        Assert.Throws<PreferencesException>(() => Preferences.Open(folder));
        Array.ForEach(backupProgram, static file => file.Dispose());

        Preferences.Open(folder);
        Assert.Equal(2, Preferences.GetInt("Gold"));
    }

    [Fact]
    public void A_save_that_only_a_newer_version_understands_is_left_alone()
    {
        Preferences.Open(folder);
        Preferences.Set("Gold", 1);
        Preferences.Flush();
        string file = Path.Combine(folder, "preferences.json");
        // Depends on the exact spacing in the saved text. If the writer's format changes, nothing
        // is replaced and Open no longer throws.
        string newer = File.ReadAllText(file)
            .Replace("\"SaveFormat\": 1", "\"SaveFormat\": 2", StringComparison.Ordinal);
        File.WriteAllText(file, newer);

        Assert.Throws<PreferencesException>(() => Preferences.Open(folder));

        Assert.Equal(newer, File.ReadAllText(file));
        // Neither a backup nor a broken copy may appear beside the newer save.
        Assert.Single(Directory.GetFiles(folder));
    }

    [Theory]
    [InlineData(SaveProblem.DiskFull)]
    [InlineData(SaveProblem.NotWritable)]
    public void Values_that_did_not_reach_the_disk_are_known_and_the_next_flush_saves_them(SaveProblem problem)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux has a device that is always full");
        Preferences.Open(folder);
        Preferences.Set("Gold", 1);
        Preferences.Flush();
        Assert.True(Preferences.IsSaved);
        string nextFile = Path.Combine(folder, "preferences.next.json");
        // Each write to this device fails for lack of space, while a folder in the file's place
        // cannot be opened for writing at all.
        if (problem == SaveProblem.DiskFull)
            File.CreateSymbolicLink(nextFile, "/dev/full");
        else
            Directory.CreateDirectory(nextFile);

        Preferences.Set("Gold", 2);
        Preferences.Flush();

        // A failed flush does not throw; it is reported by these two properties.
        Assert.Equal((false, problem), (Preferences.IsSaved, Preferences.Problem));
        Assert.Contains("1", File.ReadAllText(Path.Combine(folder, "preferences.json")));
        // the unfinished file of a full disk is gone already
        if (problem == SaveProblem.NotWritable)
            Directory.Delete(nextFile);
        // No value is set again, so the flush itself must remember that 2 is still unsaved.
        Preferences.Flush();
        Assert.Equal((true, SaveProblem.None), (Preferences.IsSaved, Preferences.Problem));

        Preferences.Open(folder);
        Assert.Equal(2, Preferences.GetInt("Gold"));
    }
}
