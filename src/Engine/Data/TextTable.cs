namespace Marchwyn.Engine.Data;

using Marchwyn.Engine.Content;

/// <summary>
/// A file of lines such as <c>Button.Close = Close</c>. <c>\n</c> is a line break, and lines starting with #
/// are comments.
/// </summary>
internal static class TextTable
{
    public static OrderedDictionary<string, string> Read(string path)
    {
        var texts = new OrderedDictionary<string, string>();
        int lineNumber = 0;
        foreach (string line in File.ReadLines(path))
        {
            lineNumber++;
            if (string.IsNullOrWhiteSpace(line) || line.StartsWith('#'))
                continue;

            int equals = line.IndexOf('=');
            if (equals < 1)
                throw new ContentException($"{path}:{lineNumber}: expected \"Term = text\"");

            string term = line[..equals].Trim();
            if (!texts.TryAdd(term, line[(equals + 1)..].Trim().Replace("\\n", "\n")))
                throw new ContentException($"{path}:{lineNumber}: {term} is defined twice");
        }
        return texts;
    }
}
