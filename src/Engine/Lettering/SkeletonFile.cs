namespace Marchwyn.Engine.Lettering;

using System.Numerics;
using Marchwyn.Engine.Data;

/// <summary>
/// Reads the font's skeletons. Each line is a letter, a tab and its strokes: "x,y L x,y C x,y x,y x,y Z | …", with the
/// baseline at 0 and the cap height at 100. Accents have "accent NAME" in place of the letter.
/// </summary>
public sealed class SkeletonFile
{
    private const string AccentMark = "accent ";

    public Dictionary<int, Skeleton> Letters { get; } = [];

    public Dictionary<string, Skeleton> Accents { get; } = [];

    public static SkeletonFile Read(string file)
    {
        var result = new SkeletonFile();
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Length == 0)
                continue;
            try
            {
                result.Add(lines[i]);
            }
            catch (FormatException problem)
            {
                throw new FormatException($"{file}:{i + 1}: {problem.Message}", problem);
            }
        }

        return result;
    }

    private void Add(string line)
    {
        int tab = line.IndexOf('\t');
        if (tab < 1)
            throw new FormatException("expected a letter, a tab and its strokes");

        string name = line[..tab];
        var skeleton = new Skeleton([.. line[(tab + 1)..].Split('|').Select(ReadStroke)]);
        bool isAccent = name.StartsWith(AccentMark, StringComparison.Ordinal);
        if (!isAccent && name.Length != 1)
            throw new FormatException($"\"{name}\" is not a letter, expected a single one, or \"accent NAME\"");
        if (isAccent ? !Accents.TryAdd(name[AccentMark.Length..], skeleton) : !Letters.TryAdd(name[0], skeleton))
            throw new FormatException($"{name} is defined twice");
    }

    private static LetterPath ReadStroke(string text)
    {
        var words = new Queue<string>(text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var start = ReadPoint(words);
        var steps = new List<PathStep>();
        bool isClosed = false;
        while (words.TryDequeue(out string? word))
        {
            if (word == "L")
                steps.Add(PathStep.Line(ReadPoint(words)));
            else if (word == "C")
                steps.Add(PathStep.Curve(ReadPoint(words), ReadPoint(words), ReadPoint(words)));
            else if (word == "Z" && words.Count == 0)
                isClosed = true;
            else
                throw new FormatException($"\"{word}\" in a stroke, expected L, C or, at its end, Z");
        }

        return steps.Count > 0
            ? new LetterPath(start, steps, isClosed)
            : throw new FormatException("a stroke without a line or curve");
    }

    private static Vector2 ReadPoint(Queue<string> words)
    {
        string word = words.Count > 0 ? words.Dequeue() : "nothing";
        string[] parts = word.Split(',');
        return
            parts.Length == 2
            && PlainNumber.TryRead(parts[0], out float x)
            && PlainNumber.TryRead(parts[1], out float y)
            ? new Vector2(x, y)
            : throw new FormatException($"\"{word}\" in a stroke, expected a point such as 31,100");
    }
}
