/*
 * Turns a text file into skeletons, one per line, kept in separate dictionaries for letters and
 * accents. Reading goes from line to strokes to points, and each level throws a FormatException on
 * bad input. The line loop turns that into a ContentException with the file and line number, so
 * the first bad line ends the reading.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>
/// Reads the font's skeletons. Each line is a letter, a tab and its strokes: "x,y L x,y C x,y x,y x,y Z | …", with the
/// baseline at 0 and the cap height at 100. Accents have "accent NAME" in place of the letter.
/// </summary>
public sealed class SkeletonFile
{
    private const string AccentPrefix = "accent ";

    /// <summary>
    /// Keyed by the letter's single UTF-16 unit, so code points above U+FFFF can't be defined.
    /// </summary>
    public Dictionary<int, Skeleton> Letters { get; } = [];

    /// <summary>
    /// Keyed by the name without its prefix.
    /// </summary>
    public Dictionary<string, Skeleton> Accents { get; } = [];

    public static string GetPath(string contentFolder) => Path.Combine(contentFolder, "lettering", "skeletons.tsv");

    public static SkeletonFile Read(string file)
    {
        var result = new SkeletonFile();
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            // Only truly empty lines are skipped; one with just spaces fails for lack of a tab.
            if (lines[i].Length == 0)
                continue;
            try
            {
                result.Add(lines[i]);
            }
            catch (FormatException exception)
            {
                // Editors count lines from 1, the array from 0.
                throw new ContentException($"{file}:{i + 1}: {exception.Message}");
            }
        }

        return result;
    }

    private void Add(string line)
    {
        int tab = line.IndexOf('\t');
        // Rejects both a missing tab (-1) and an empty name (0).
        if (tab < 1)
            throw new FormatException("expected a letter, a tab and its strokes");

        string name = line[..tab];
        // Strokes are parsed before the name is checked, so a line with both wrong reports the
        // stroke.
        var skeleton = new Skeleton([.. line[(tab + 1)..].Split('|').Select(ReadStroke)]);
        bool isAccent = name.StartsWith(AccentPrefix, StringComparison.Ordinal);
        if (!isAccent && name.Length != 1)
            throw new FormatException($"\"{name}\" is not a letter, expected a single one, or \"accent NAME\"");
        if (isAccent ? !Accents.TryAdd(name[AccentPrefix.Length..], skeleton) : !Letters.TryAdd(name[0], skeleton))
            throw new FormatException($"{name} is defined twice");
    }

    private static GlyphPath ReadStroke(string text)
    {
        // Dropping empty entries lets spaces surround the '|' and repeat between tokens.
        var tokens = new Queue<string>(text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var start = ReadPoint(tokens);
        var segments = new List<PathSegment>();
        bool isClosed = false;
        // Each command takes its points off the queue: one for L, three for C, in the order
        // control, control, end. Z must be the last token; it only sets the flag and adds no
        // closing line.
        while (tokens.TryDequeue(out string? token))
        {
            if (token == "L")
                segments.Add(PathSegment.Line(ReadPoint(tokens)));
            else if (token == "C")
                segments.Add(PathSegment.Curve(ReadPoint(tokens), ReadPoint(tokens), ReadPoint(tokens)));
            else if (token == "Z" && tokens.Count == 0)
                isClosed = true;
            else
                throw new FormatException($"\"{token}\" in a stroke, expected L, C or, at its end, Z");
        }

        // GlyphPath.End reads the last segment, so a path needs at least one.
        return segments.Count > 0
            ? new GlyphPath(start, segments, isClosed)
            : throw new FormatException("a stroke without a line or curve");
    }

    private static Vector2 ReadPoint(Queue<string> tokens)
    {
        // When a command lacks points, "nothing" stands in for the token; it has no comma, so it
        // fails below with a readable message.
        string token = tokens.Count > 0 ? tokens.Dequeue() : "nothing";
        string[] parts = token.Split(',');
        return
            parts.Length == 2
            && InvariantNumber.TryParse(parts[0], out float x)
            && InvariantNumber.TryParse(parts[1], out float y)
            ? new Vector2(x, y)
            : throw new FormatException($"\"{token}\" in a stroke, expected a point such as 31,100");
    }
}
