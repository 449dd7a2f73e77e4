/*
 * Turns typed characters and caret keys into edits of the field's text and places the blinking
 * caret. While the field is typing, Frame runs MoveCaret and then Type for each character;
 * UpdateCaret follows in every case, so the caret is drawn from the finished text. Edits by the
 * player go through Replace, which raises Changed, while the Value setter calls UpdateText
 * directly and stays silent.
 */
namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;

public sealed partial class InputField
{
    private void Type(char character)
    {
        switch (character)
        {
            case '\b':
                if (caret > 0)
                    Replace(value.Remove(caret - 1, 1), caret - 1);
                break;
            // The selection is cleared before the event, so a Submitted handler may select a field
            // again without that being undone.
            case '\r' or '\n':
                Object.World.Widgets.Selected = null;
                Object.World.Widgets.NoteSubmit(Object);
                SafeCall.Raise(this, Submitted, value);
                break;
            case '\x7f':
                if (caret < value.Length)
                    Replace(value.Remove(caret, 1), caret);
                break;
            // Delete also compares greater than a space, so its case has to come first. Other
            // control characters match no case and are dropped, as is input once the text is full.
            case >= ' ' when MaxLength == 0 || value.Length < MaxLength:
                if (Validator is not null)
                    character = Validator(value, caret, character);
                if (character != '\0')
                    Replace(value.Insert(caret, character.ToString()), caret + 1);
                break;
        }
    }

    private void Replace(string text, int newCaret)
    {
        // Text and caret change together before the event, so a Changed handler reads the new
        // state and may set Value itself.
        value = text;
        caret = newCaret;
        UpdateText();
        SafeCall.Raise(this, Changed, text);
    }

    private void MoveCaret(InputState input)
    {
        // Left at index 0 gives -1, which the clamp below turns back into 0.
        int to =
            input.WasKeyPressed("Left") ? caret - 1
            : input.WasKeyPressed("Right") ? caret + 1
            : input.WasKeyPressed("Home") ? 0
            : input.WasKeyPressed("End") ? value.Length
            : caret;
        if (to == caret)
            return;
        caret = Math.Clamp(to, 0, value.Length);
        blinkTime = 0;
    }

    private void UpdateText()
    {
        blinkTime = 0;
        if (Text is null)
            return; // not assigned yet while content is loading
        Text.Value = value;
        Hint?.SetActive(value.Length == 0);
    }

    /// <summary>The caret index nearest to a local x coordinate.</summary>
    private int FindCaret(float x)
    {
        // Passes each glyph whose centre lies left of x: with centres 5, 15 and 25, x = 17 gives
        // index 2.
        var glyphs = Text.Glyphs;
        int index = 0;
        while (index < glyphs.Length && x > glyphs[index].Center.X)
            index++;
        return index;
    }

    private void UpdateCaret()
    {
        blinkTime = (blinkTime + Time.RealDelta) % BlinkSeconds;
        bool isVisible = IsTyping && blinkTime < BlinkSeconds / 2;
        // The image is created when the caret first shows, then reused and merely disabled.
        if (caretImage is null && !isVisible)
            return;
        caretImage ??= CreateCaret();
        caretImage.IsEnabled = isVisible;
        caretImage.Color = Text.Color;
        var glyphs = Text.Glyphs;
        // Within the text the caret stands at the pen of the glyph it precedes, at the end after
        // the last glyph's advance.
        float x =
            glyphs.Length == 0 ? StartOfLine()
            : caret < glyphs.Length ? glyphs[caret].Pen.X
            : glyphs[^1].Pen.X + glyphs[^1].Advance;
        caretImage.Rect.Size = new Vector2(Math.Max(2, Text.FittedSize / 14), Text.FittedSize);
        caretImage.Object.LocalPosition = new Vector3(x, (Text.Rect.Min.Y + Text.Rect.Max.Y) / 2, 0);
    }

    /// <summary>The caret's place in an empty field: before the placeholder, which it would otherwise cross.</summary>
    private float StartOfLine()
    {
        var hint = Hint is { IsActive: true } && Hint.Get<Text>() is { } text ? text.Glyphs : [];
        // and a little apart from its first letter
        float hintWidth =
            hint.Length == 0 ? 0 : hint[^1].Pen.X + hint[^1].Advance - hint[0].Pen.X + Text.FittedSize / 6;
        // The remainder selects the column. For a rectangle from 0 to 300 and a hint 100 wide,
        // centred text gives 100 and right-aligned text 200.
        return ((int)Text.Align % 4) switch
        {
            1 => (Text.Rect.Min.X + Text.Rect.Max.X - hintWidth) / 2,
            2 => Text.Rect.Max.X - hintWidth,
            _ => Text.Rect.Min.X,
        };
    }

    private Image CreateCaret()
    {
        var image = new SceneObject("Caret", Text.Object).Add<Image>();
        image.IgnoresPointer = true;
        return image;
    }
}
