/*
 * Switches two blockers by the index of the dialog that opens or closes. Both start hidden
 * whenever the component is enabled, and the dialog box's static events drive them until it is
 * disabled. The vignette belongs to the MissionBar dialog alone, while the whole blocker can span
 * several dialogs.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>Blocks the HUD and the battlefield behind the dialogs that explain the live missions.</summary>
public sealed class UIInGameTutorialBackgrounds : Component
{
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
        if (dialogIndex is WhatMissionsAre or MissionWon or MissionLost)
            WholeBackgroundBlockerObject.SetActive(true);
        else if (dialogIndex == MissionBar)
            VignetteBackgroundBlockerObject.SetActive(true);
    }

    /// <summary>
    /// Closing MissionWon or MissionLost changes nothing here: the whole blocker stays up behind
    /// the dialogs that follow, until MatchGoesOn is closed.
    /// </summary>
    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex is WhatMissionsAre or MatchGoesOn)
            WholeBackgroundBlockerObject.SetActive(false);
        else if (dialogIndex == MissionBar)
            VignetteBackgroundBlockerObject.SetActive(false);
    }
}
