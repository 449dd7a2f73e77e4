/*
 * Gives static access to the dialog box through Instance, which is set on creation. Both events
 * are static and carry a dialog's index, so a subscriber stays attached until it removes itself.
 */
namespace Marchwyn.Tutorial;

/// <summary>The character dialog box.</summary>
public sealed class ZurazUIDialog : Component
{
    public delegate void OnTutorialDialogOpenedHandler(int dialogIndex);

    public static event OnTutorialDialogOpenedHandler? OnTutorialDialogOpened;

    public delegate void OnTutorialDialogClosedHandler(int dialogIndex);

    public static event OnTutorialDialogClosedHandler? OnTutorialDialogClosed;

    public static ZurazUIDialog Instance { get; private set; }

    public bool IsDialogOpen() => false;

    public void ShowTutorialDialog(
        int dialogIndex,
        Enums.ZurazDialogCharacter character,
        Enums.ZurazDialogLayout layout
    ) { }

    protected override void Created() => Instance = this;
}
