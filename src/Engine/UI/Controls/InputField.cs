namespace Marchwyn.Engine.UI.Controls;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI.Pointer;

/// <summary>A single-line text input that receives keys while it is selected.</summary>
public sealed partial class InputField : Control
{
    private const float BlinkSeconds = 1;

    private string value = "";
    private int caret;
    private float blinkTime;
    private Image? caretImage;

    /// <summary>Shows what is typed.</summary>
    public Text Text { get; set; }

    /// <summary>The placeholder, active while the field is empty.</summary>
    public SceneObject? Hint { get; set; }

    /// <summary>0 = unlimited.</summary>
    public int MaxLength { get; set; }

    /// <summary>
    /// Called for each typed character with the current text and the caret index; returns the character to insert, or
    /// '\0' to reject it.
    /// </summary>
    public Func<string, int, char, char>? Validator { get; set; }

    /// <summary>Setting it from code raises no event and skips the validator.</summary>
    public string Value
    {
        get => value;
        set
        {
            this.value = value ?? "";
            caret = this.value.Length;
            UpdateText();
        }
    }

    /// <summary>Raised after the player has changed the text.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player presses return.</summary>
    public event Action<string>? Submitted;

    /// <summary>Gives the field the keyboard focus.</summary>
    public void Select() => Object.World.Widgets.Selected = Object;

    private bool IsTyping => Object.World.Widgets.Selected == Object && IsUsable;

    protected internal override void Enabled()
    {
        // typed text is shown literally
        Text.ParsesTags = false;
        UpdateText();
    }

    protected internal override void PointerPressed(PointerEvent pointer)
    {
        base.PointerPressed(pointer);
        if (Text.Rect.ToLocal(pointer.Position) is { } point)
            caret = FindCaret(point.X);
        blinkTime = 0;
    }

    protected internal override void Frame()
    {
        if (IsTyping)
        {
            MoveCaret(Object.World.Input);
            for (int i = 0; i < Object.World.Input.Typed.Count; i++)
                Type(Object.World.Input.Typed[i]);
        }
        UpdateCaret();
    }
}
