namespace Marchwyn.UI;

/// <summary>
/// Restricts an input field to a room code's characters, and enables the OK button once the code is long enough. The
/// return key presses that button.
/// </summary>
public sealed class UIRoomCode : Component
{
    private const int MinCodeLength = 5;

    private InputField inputField;
    private string suggestion = "";

    public Button OkButton { get; set; }

    /// <summary>What is typed, or else what is suggested.</summary>
    public string Code => inputField.Value.Trim() is { Length: > 0 } typed ? typed : suggestion;

    /// <summary>Enters a code for the player.</summary>
    public void Fill(string code)
    {
        inputField.Value = code;
        HandleOnTextChanged(code);
    }

    /// <summary>Shows a code in place of the field's hint. It counts until another one is typed.</summary>
    public void Suggest(string code)
    {
        if (code.Length == 0)
            return;
        suggestion = code;
        var hint = inputField.Hint!.GetRequired<Text>(); // every field for a code has one
        (hint.Term, hint.Value) = (null, code);
        HandleOnTextChanged(inputField.Value);
    }

    protected override void Created()
    {
        inputField = Object.GetRequired<InputField>();
        inputField.Validator = static (_, _, character) => char.IsAsciiLetterOrDigit(character) ? character : '\0';
        inputField.Changed += HandleOnTextChanged;
        inputField.Submitted += HandleOnSubmitted;
    }

    protected override void Enabled() => HandleOnTextChanged(inputField.Value);

    private void HandleOnTextChanged(string text) => OkButton.IsInteractable = Code.Length >= MinCodeLength;

    private void HandleOnSubmitted(string text)
    {
        if (OkButton.IsInteractable)
            OkButton.Press();
        else
            inputField.Select();
    }
}
