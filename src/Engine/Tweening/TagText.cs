namespace Marchwyn.Engine.Tweening;

using System.Text;

/// <summary>Texts with tags such as &lt;color=#ff0000&gt;, of which a part can be shown.</summary>
public static class TagText
{
    /// <summary>The letters that are seen: tags don't count.</summary>
    public static int CountLetters(string text)
    {
        int count = 0;
        for (int i = 0; i < text.Length; i++)
            if (TagEnd(text, i) is var end and > 0)
                i = end - 1;
            else
                count++;
        return count;
    }

    /// <summary>The beginning of the text up to so many letters, with all its tags, so that nothing after them changes.</summary>
    public static string First(string text, int letters)
    {
        var shown = new StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            int end = TagEnd(text, i);
            if (end > 0)
            {
                shown.Append(text, i, end - i);
                i = end - 1;
            }
            else if (letters-- > 0)
                shown.Append(text[i]);
        }
        return shown.ToString();
    }

    /// <summary>Where the tag ends that begins here; 0 when none does.</summary>
    public static int TagEnd(string text, int start)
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
