namespace Marchwyn.Tutorial;

/// <summary>The base of the components that lock and point at the menus' controls as dialogs close.</summary>
public abstract class MenuOverlay : Component
{
    protected static TutorialController Tutorial => TutorialController.Instance;

    protected static void Hide(params ReadOnlySpan<SceneObject> objects)
    {
        foreach (var hidden in objects)
            hidden.SetActive(false);
    }

    protected override void Enabled() => ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;

    protected override void Disabled() => ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;

    protected abstract void HandleOnTutorialDialogClosed(int dialogIndex);
}
