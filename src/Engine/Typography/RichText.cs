namespace Marchwyn.Engine.Typography;

using System.Text;

/// <summary>Helpers for text with tags such as &lt;color=#ff0000&gt;.</summary>
public static class RichText
{
    /// <summary>Counts the characters outside tags.</summary>
    public static int CountVisible(string text)
    {
        int count = 0;
        for (int i = 0; i < text.Length; i++)
            if (FindTagEnd(text, i) is var end and > 0)
                i = end - 1;
            else
                count++;
        return count;
    }

    /// <summary>Keeps the first visible characters and all tags, so that the formatting stays intact.</summary>
    public static string Truncate(string text, int visibleCount)
    {
        var result = new StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            int end = FindTagEnd(text, i);
            if (end > 0)
            {
                result.Append(text, i, end - i);
                i = end - 1;
            }
            else if (visibleCount-- > 0)
                result.Append(text[i]);
        }
        return result.ToString();
    }

    /// <summary>The index after the tag that starts here; 0 if no tag starts here.</summary>
    public static int FindTagEnd(string text, int start)
    {
        if (
            text[start] != '<'
            || start + 1 == text.Length
            || !(char.IsAsciiLetter(text[start + 1]) || text[start + 1] == '/')
        )
            return 0;
        return text.IndexOf('>', start) + 1;
    }
}
