/*
 * Keeps the numbers in the sound table unique and turns its rows into enum members. The two steps
 * don't call each other: run ValideUniqueSoundIds first, because WriteSoundIdEnums copies the
 * numbers as they stand.
 */
namespace Marchwyn.Brackwell.Sound;

using System.Text;

/// <summary>Generates the <see cref="SoundId"/> source file from the sound table. The running game never does.</summary>
public static class WriteSoundIds
{
    /// <summary>"hex.zoom in" gives "HexZoomIn".</summary>
    public static string FormatEnumName(string name) =>
        string.Concat(
            name.Split(['.', ' ', '_'], StringSplitOptions.RemoveEmptyEntries)
                .Select(static piece => char.ToUpperInvariant(piece[0]) + piece[1..])
        );

    /// <summary>Numbers new rows, then rows that repeat an earlier number. Returns whether any changed.</summary>
    [PublicAPI]
    public static bool ValideUniqueSoundIds(List<SoundEffectGroup> table)
    {
        // The list is new but the rows are the table's own, so numbers given below land in the
        // table.
        List<SoundEffect> rows = [.. table.SelectMany(static group => group.Sounds)];
        var used = new HashSet<uint>();
        // Both queries run to the end before any number changes. The first row with a number keeps
        // it, since Add fails only for later ones.
        List<SoundEffect> unnumbered =
        [
            .. rows.Where(static row => row.UniqueSoundId == 0),
            .. rows.Where(row => row.UniqueSoundId != 0 && !used.Add(row.UniqueSoundId)),
        ];
        // The maximum is taken anew for each row. Numbers 5, 0, 5 become 5, 6, 7: the new row goes
        // first, then the repeated one.
        foreach (var row in unnumbered)
            row.UniqueSoundId = rows.Max(static other => other.UniqueSoundId) + 1;
        return unnumbered.Count > 0;
    }

    /// <summary>Writes SoundIds.cs into the folder.</summary>
    [PublicAPI]
    public static void WriteSoundIdEnums(List<SoundEffectGroup> table, string folder)
    {
        var source = new StringBuilder(
            """
            namespace Marchwyn.Brackwell.Sound;

            /// <summary>Every sound and piece of music. The sound table stores the numbers.</summary>
            public enum SoundId
            {

            """
        );
        foreach (var row in table.SelectMany(static group => group.Sounds))
        {
            // A row without a name can't become a member, so it is left out with a warning and the
            // rest is still written.
            if (row.UniqueName.Length == 0)
                DebugController.LogWarning($"the sound table's row {row.UniqueSoundId} has no name");
            else
                source.Append($"    {FormatEnumName(row.UniqueName)} = {row.UniqueSoundId},\n");
        }
        // Replaces an existing file as a whole, so edits made there by hand are lost.
        File.WriteAllText(Path.Combine(folder, "SoundIds.cs"), source.Append("}\n").ToString());
    }
}
