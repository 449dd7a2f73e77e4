/*
 * Elements are switched by comparing the controller's current step with a threshold, once on
 * enabling and again at each step change.
 */
namespace Marchwyn.Tutorial;

/// <summary>Hides objects until the tutorial has reached a step.</summary>
public sealed class DisableInTutorialStep : Component
{
    public int HideIfTutorialStepIsSmallerThan { get; set; }
    public List<SceneObject> HideThoseElements { get; set; } = [];

    public void Refresh()
    {
        // The threshold itself counts as reached: with 3, the elements are hidden at step 2 and
        // shown at step 3.
        foreach (var element in HideThoseElements)
            element.SetActive(TutorialController.Instance.CurrentTutorialStep >= HideIfTutorialStepIsSmallerThan);
    }

    protected override void Enabled()
    {
        Refresh();
        TutorialController.OnCurrentTutorialStepChanged += HandleOnCurrentTutorialStepChanged;
    }

    protected override void Disabled() =>
        TutorialController.OnCurrentTutorialStepChanged -= HandleOnCurrentTutorialStepChanged;

    private void HandleOnCurrentTutorialStepChanged(int step) => Refresh();
}
