namespace Marchwyn.Tutorial;

/// <summary>A speaker of the dialog box.</summary>
public sealed class DialogPortrait : Component
{
    public void Show(Enums.ZurazDialogCharacter character) => Object.SetActive(true);

    public void SetTalking(bool isTalking) => IsEnabled = isTalking;
}
