/*
 * Switches a list of effects off the moment a tutorial dialog opens, and decides anew after a
 * dialog or popup closes or this component is enabled. That decision waits for the end of the
 * frame and reads what is open then, so it can also keep the effects off.
 */
namespace Marchwyn.UI;

/// <summary>Deactivates effects that would show through an open dialog or popup.</summary>
public sealed class UiFxDisabler : Component
{
    public List<SceneObject> Fxs { get; set; } = [];

    private static bool IsCovered => ZurazUIDialog.IsShown || UIFeedbackController.Instance.IsAnyFeedbackScreenOpen();

    public void SetFxEnableState(bool isEnabled)
    {
        // A check that resumes on an inactive object changes nothing; Enabled starts a new one.
        if (!Object.IsActive)
            return;
        foreach (var fx in Fxs)
            fx.SetActive(isEnabled);
    }

    public void StartCheckEnableFx() => StartRoutine(CheckToEnableFx());

    public IEnumerator<Wait> CheckToEnableFx()
    {
        // the next popup may open in the same frame
        yield return Wait.EndOfFrame;
        SetFxEnableState(!IsCovered);
    }

    protected override void Enabled()
    {
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        ZurazUIDialog.OnDialogHidden += StartCheckEnableFx;
        UIFeedbackController.OnFeedbackScreenClosed += StartCheckEnableFx;
        StartCheckEnableFx();
    }

    protected override void Disabled()
    {
        // The events are static and would go on calling this component while it is disabled.
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        ZurazUIDialog.OnDialogHidden -= StartCheckEnableFx;
        UIFeedbackController.OnFeedbackScreenClosed -= StartCheckEnableFx;
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex) => SetFxEnableState(false);

    private void HandleOnTutorialDialogClosed(int dialogIndex) => StartCheckEnableFx();
}
