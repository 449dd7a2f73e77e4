/*
 * Passes either answer to SaveController as a flag, true to take the cloud save and false to
 * refuse it, then closes the popup.
 */
namespace Marchwyn.UI;

/// <summary>Asks whether the cloud save replaces the local one.</summary>
public sealed class UIOverrideSaveFeedback : Component
{
    public void ActionOverrideSave()
    {
        SaveController.Instance.OverrideLocalSaveWithCloud(true);
        Close();
    }

    public void ActionCancelOverride()
    {
        SaveController.Instance.OverrideLocalSaveWithCloud(false);
        Close();
    }

    public void Close() => UIFeedbackController.Instance.CloseFeedbackScreen();
}
