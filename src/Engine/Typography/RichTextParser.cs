/*
 * Converts a string into glyphs that carry colour, relative size and style, ready for layout.
 * Parse scans by UTF-16 index and hands over tags to ApplyTag, whose changes hold for the glyphs
 * added afterwards. Open formats outlive the call, so a parser reused for another text starts with
 * whatever was left open.
 */
namespace Marchwyn.Engine.Typography;

using System.Text;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>Splits a text into glyphs and applies its formatting tags.</summary>
internal sealed class RichTextParser(TextStyle style, float fontSize)
{
    private readonly Stack<Format> outerFormats = new();
    private Format current = new(null, 1, style);

    private readonly record struct Format(Color? Color, float Size, TextStyle Style);

    public void Parse(string text, bool parsesTags, List<TextGlyph> results)
    {
        for (int i = 0; i < text.Length; i++)
        {
            if (parsesTags && RichText.FindTagEnd(text, i) is var end and > 0)
            {
                // The end index lies just past '>', so this cuts off both brackets: "<b>" at 0 has
                // end 3 and leaves "b". A tag is never empty here, as FindTagEnd demands a letter
                // or slash after '<'.
                ApplyTag(text.AsSpan(i + 1, end - i - 2));
                i = end - 1;
                continue;
            }
            // Carriage returns and unpaired surrogates produce no glyph; a line feed does.
            if (text[i] == '\r' || !Rune.TryGetRuneAt(text, i, out var rune))
                continue;
            results.Add(
                new TextGlyph
                {
                    CodePoint = rune.Value,
                    Color = current.Color,
                    RelativeSize = current.Size,
                    Style = current.Style,
                }
            );
            i += rune.Utf16SequenceLength - 1;
        }
    }

    private void ApplyTag(ReadOnlySpan<char> tag)
    {
        if (tag[0] == '/')
        {
            outerFormats.TryPop(out var outer);
            current = outer.Style is null ? current : outer;
            return;
        }
        // Saved even if the tag turns out to be unknown or its value unreadable, so that its
        // closing tag doesn't end an outer format.
        outerFormats.Push(current);
        var value = tag[(tag.IndexOf('=') + 1)..];
        if (tag.StartsWith("color=") && Color.TryParse(value.ToString(), null, out var color))
            current = current with { Color = color };
        else if (tag.StartsWith("size=") && InvariantNumber.TryParse(value.TrimEnd('%'), out float size) && size > 0)
            current = current with { Size = size / (value[^1] == '%' ? 100 : fontSize) };
        else if (tag is "b")
            current = current with { Style = current.Style with { Weight = FontWeight.Heavy } };
    }
}
