namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI.Pointer;

/// <summary>A line that the player types. While it is selected, keys write into it.</summary>
public sealed partial class InputField : Control
{
    private const float BlinkSeconds = 1;

    private string value = "";
    private int caret;
    private float blink;
    private Image? caretImage;

    /// <summary>Shows what is typed.</summary>
    public Text Text { get; set; }

    /// <summary>Seen while the field is empty.</summary>
    public SceneObject? Hint { get; set; }

    /// <summary>0 = any number.</summary>
    public int MostLetters { get; set; }

    /// <summary>
    /// Asked for each letter before it goes in, with the text so far and the letter's place; returns the letter to
    /// insert, or '\0' for none.
    /// </summary>
    public Func<string, int, char, char>? Validator { get; set; }

    /// <summary>Setting it from code raises no event and asks no validator.</summary>
    public string Value
    {
        get => value;
        set
        {
            this.value = value ?? "";
            caret = this.value.Length;
            Show();
        }
    }

    /// <summary>Raised after the player has changed the text.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player presses return.</summary>
    public event Action<string>? Submitted;

    /// <summary>Begins typing without a press.</summary>
    public void Select() => Object.World.Widgets.Selected = Object;

    private bool IsTyping => Object.World.Widgets.Selected == Object && IsUsable;

    protected internal override void Enabled()
    {
        // names are shown as they are typed
        Text.ReadsTags = false;
        Show();
    }

    protected internal override void PointerPressed(Touch touch)
    {
        base.PointerPressed(touch);
        if (Text.Rect.ToLocal(touch.Place) is { } point)
            caret = FindCaret(point.X);
        blink = 0;
    }

    protected internal override void Frame()
    {
        if (IsTyping)
        {
            MoveCaret(Object.World.Input);
            for (int i = 0; i < Object.World.Input.Typed.Count; i++)
                Type(Object.World.Input.Typed[i]);
        }
        ShowCaret();
    }
}
