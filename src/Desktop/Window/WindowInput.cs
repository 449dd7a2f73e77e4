/*
 * Subscribes in its constructor to the events of the framework window and the native window, and
 * passes what they report to one InputState. Pointer events go straight through. Keys from either
 * source run through Press and Release, which share the set of held keys, so that a first press
 * can be told from a repeat and Enter can be combined with Alt.
 */
namespace Marchwyn.Desktop.Window;

using Marchwyn.Engine.Input;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;

/// <summary>Forwards mouse and keyboard events to the game. The left button acts as the single touch.</summary>
internal sealed class WindowInput
{
    private readonly InputState input;
    private readonly HashSet<Keys> held = [];

    public WindowInput(GameWindow window, NativeWindow native, InputState input)
    {
        this.input = input;
        native.Moved += input.MovePointer;
        native.WheelScrolled += input.ScrollWheel;
        native.LostFocus += input.CancelPress;
        native.Pressed += (down, position) =>
        {
            if (down)
                input.PressPointer(position);
            else
                input.ReleasePointer(position);
        };
        window.KeyDown += (_, key) => Press(key.Key);
        window.KeyUp += (_, key) => Release(key.Key);
        native.MissingLetterPressed += (down, letter) =>
        {
            // The offset from 'a' picks the key: 'c' is 2 past 'a' and gives Keys.C. This needs a
            // lowercase letter from a to z.
            var key = Keys.A + (letter - 'a');
            if (down)
                Press(key);
            else
                Release(key);
        };
        window.TextInput += (_, text) => input.TypeCharacter(text.Character);
    }

    // the window handles these keys; the game never sees them
    public event Action? FullScreenRequested;
    public event Action? ScreenshotRequested;

    private void Press(Keys key)
    {
        // Add returns false for a key already in the set, so a second press without a release in
        // between counts as a repeat.
        bool isRepeated = !held.Add(key);
        if (key == Keys.F11 || (key == Keys.Enter && (held.Contains(Keys.LeftAlt) || held.Contains(Keys.RightAlt))))
        {
            if (!isRepeated)
                FullScreenRequested?.Invoke();
        }
        else if (key == Keys.F12)
        {
            if (!isRepeated)
                ScreenshotRequested?.Invoke();
        }
        // ignore key repeats, except for the arrows, which move a text caret
        else if (!isRepeated || key is Keys.Left or Keys.Right or Keys.Up or Keys.Down)
            input.PressKey(GetKeyName(key));
    }

    private void Release(Keys key)
    {
        held.Remove(key);
        input.ReleaseKey(GetKeyName(key));
    }

    /// <summary>
    /// Letters and digits need their own cases because ToString would give "A" and "D7" instead of
    /// "a" and "7".
    /// </summary>
    private static string GetKeyName(Keys key) =>
        key switch
        {
            >= Keys.A and <= Keys.Z => ((char)(key - Keys.A + 'a')).ToString(),
            >= Keys.D0 and <= Keys.D9 => ((char)(key - Keys.D0 + '0')).ToString(),
            Keys.Enter => "Return",
            Keys.Back => "Backspace",
            _ => key.ToString(),
        };
}
