namespace Marchwyn.Engine.UI.Controls;

using System.Numerics;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;

public sealed partial class InputField
{
    private void Type(char letter)
    {
        switch (letter)
        {
            case '\b':
                if (caret > 0)
                    Replace(value.Remove(caret - 1, 1), caret - 1);
                break;
            case '\r' or '\n':
                Object.World.Widgets.Selected = null;
                Guard.Raise(this, Submitted, value);
                break;
            case '\x7f':
                if (caret < value.Length)
                    Replace(value.Remove(caret, 1), caret);
                break;
            case >= ' ' when MostLetters == 0 || value.Length < MostLetters:
                if (Validator is not null)
                    letter = Validator(value, caret, letter);
                if (letter != '\0')
                    Replace(value.Insert(caret, letter.ToString()), caret + 1);
                break;
        }
    }

    private void Replace(string text, int newCaret)
    {
        value = text;
        caret = newCaret;
        Show();
        Guard.Raise(this, Changed, text);
    }

    private void MoveCaret(InputState input)
    {
        int to =
            input.WasKeyPressed("Left") ? caret - 1
            : input.WasKeyPressed("Right") ? caret + 1
            : input.WasKeyPressed("Home") ? 0
            : input.WasKeyPressed("End") ? value.Length
            : caret;
        if (to == caret)
            return;
        caret = Math.Clamp(to, 0, value.Length);
        blink = 0;
    }

    private void Show()
    {
        blink = 0;
        if (Text is null)
            return; // not assigned yet while content is loading
        Text.Value = value;
        Hint?.SetActive(value.Length == 0);
    }

    /// <summary>The caret index nearest to a local x coordinate.</summary>
    private int FindCaret(float x)
    {
        var letters = Text.Letters;
        int place = 0;
        while (place < letters.Length && x > letters[place].Middle.X)
            place++;
        return place;
    }

    private void ShowCaret()
    {
        blink = (blink + Time.RealDelta) % BlinkSeconds;
        bool isSeen = IsTyping && blink < BlinkSeconds / 2;
        if (caretImage is null && !isSeen)
            return;
        caretImage ??= MakeCaret();
        caretImage.IsEnabled = isSeen;
        caretImage.Color = Text.Color;
        var letters = Text.Letters;
        float x =
            letters.Length == 0 ? StartOfLine()
            : caret < letters.Length ? letters[caret].Pen.X
            : letters[^1].Pen.X + letters[^1].Advance;
        caretImage.Rect.Size = new Vector2(Math.Max(2, Text.RealSize / 14), Text.RealSize);
        caretImage.Object.LocalPosition = new Vector3(x, (Text.Rect.Min.Y + Text.Rect.Max.Y) / 2, 0);
    }

    private float StartOfLine() =>
        ((int)Text.Align % 4) switch
        {
            1 => (Text.Rect.Min.X + Text.Rect.Max.X) / 2,
            2 => Text.Rect.Max.X,
            _ => Text.Rect.Min.X,
        };

    private Image MakeCaret()
    {
        var image = new SceneObject("Caret", Text.Object).Add<Image>();
        image.LetsThrough = true;
        return image;
    }
}
