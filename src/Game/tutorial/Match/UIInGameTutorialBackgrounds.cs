namespace Marchwyn.Tutorial;

/// <summary>Blocks the HUD and the battlefield behind the dialogs that explain the live missions.</summary>
public sealed class UIInGameTutorialBackgrounds : Component
{
    private const int VignetteDialog = 353;

    public SceneObject WholeBackgroundBlockerObject { get; set; }
    public SceneObject VignetteBackgroundBlockerObject { get; set; }

    protected override void Enabled()
    {
        WholeBackgroundBlockerObject.SetActive(false);
        VignetteBackgroundBlockerObject.SetActive(false);
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    protected override void Disabled()
    {
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        if (dialogIndex is 352 or 356 or 357)
            WholeBackgroundBlockerObject.SetActive(true);
        else if (dialogIndex == VignetteDialog)
            VignetteBackgroundBlockerObject.SetActive(true);
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex is 352 or 3592)
            WholeBackgroundBlockerObject.SetActive(false);
        else if (dialogIndex == VignetteDialog)
            VignetteBackgroundBlockerObject.SetActive(false);
    }
}
