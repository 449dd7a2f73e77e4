/*
 * Walks a string once and turns what lies outside tags into letters, each carrying the look in
 * force at its position. Read passes the inside of a tag to Follow, which changes the current look
 * or returns to the one saved on the stack. Neither is reset between calls, so tags left open also
 * affect a later Read on the same instance.
 */
namespace Marchwyn.Engine.Typography;

using System.Text;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Tweening;

/// <summary>Splits a text into glyphs and applies its formatting tags.</summary>
internal sealed class LetterReader(LetterStyle style, float fontSize)
{
    private readonly Stack<Look> before = new();
    private Look now = new(null, 1, style);

    /// <summary>
    /// Size is a factor of the base font size: at 32, "size=40" gives 1.25 and "size=80%" gives
    /// 0.8. A nested size replaces the outer factor rather than multiplying it.
    /// </summary>
    private readonly record struct Look(Color? Color, float Size, LetterStyle Style);

    public void Read(string text, bool readsTags, List<TextLetter> into)
    {
        for (int i = 0; i < text.Length; i++)
        {
            if (readsTags && TagText.TagEnd(text, i) is var end and > 0)
            {
                Follow(text.AsSpan(i + 1, end - i - 2));
                i = end - 1;
                continue;
            }
            if (text[i] == '\r' || !Rune.TryGetRuneAt(text, i, out var rune))
                continue;
            into.Add(
                new TextLetter
                {
                    Letter = rune.Value,
                    Index = i,
                    Color = now.Color,
                    Share = now.Size,
                    Style = now.Style,
                }
            );
            i += rune.Utf16SequenceLength - 1;
        }
    }

    private void Follow(ReadOnlySpan<char> tag)
    {
        if (tag[0] == '/')
        {
            // The name in a closing tag isn't compared, so it ends the innermost open tag. With
            // nothing open, the popped look has a null style and the current look stays.
            before.TryPop(out var outer);
            now = outer.Style is null ? now : outer;
            return;
        }
        before.Push(now);
        var value = tag[(tag.IndexOf('=') + 1)..];
        if (tag.StartsWith("color=") && Color.TryParse(value.ToString(), null, out var color))
            now = now with { Color = color };
        else if (tag.StartsWith("size=") && PlainNumber.TryRead(value.TrimEnd('%'), out float size) && size > 0)
            now = now with { Size = size / (value[^1] == '%' ? 100 : fontSize) };
        else if (tag is "b")
            now = now with { Style = now.Style with { Weight = LetterWeight.Heavy } };
    }
}
