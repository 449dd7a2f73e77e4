namespace Marchwyn.UI;

/// <summary>Takes only what a friend's code can consist of, and lets the player go on once it is long enough.</summary>
public sealed class UIRoomCode : Component
{
    private const int ShortestCode = 5;

    private InputField inputField;

    public Button OkButton { get; set; }

    protected override void Created()
    {
        inputField = Object.Need<InputField>();
        inputField.Validator = static (_, _, letter) => char.IsAsciiLetterOrDigit(letter) ? letter : '\0';
        inputField.Changed += HandleOnTextChanged;
    }

    protected override void Enabled() => OkButton.IsInteractable = false;

    private void HandleOnTextChanged(string text) => OkButton.IsInteractable = text.Length >= ShortestCode;
}
