namespace Marchwyn.UI;

/// <summary>
/// Restricts an input field to a room code's characters, and enables the OK button once the code is long enough. The
/// return key presses that button.
/// </summary>
public sealed class UIRoomCode : Component
{
    private const int MinCodeLength = 5;

    private InputField inputField;

    public Button OkButton { get; set; }

    /// <summary>Enters a code for the player.</summary>
    public void Fill(string code)
    {
        inputField.Value = code;
        HandleOnTextChanged(code);
    }

    protected override void Created()
    {
        inputField = Object.GetRequired<InputField>();
        inputField.Validator = static (_, _, character) => char.IsAsciiLetterOrDigit(character) ? character : '\0';
        inputField.Changed += HandleOnTextChanged;
        inputField.Submitted += HandleOnSubmitted;
    }

    protected override void Enabled() => HandleOnTextChanged(inputField.Value);

    private void HandleOnTextChanged(string text) => OkButton.IsInteractable = text.Length >= MinCodeLength;

    private void HandleOnSubmitted(string text)
    {
        if (OkButton.IsInteractable)
            OkButton.Press();
        else
            inputField.Select();
    }
}
