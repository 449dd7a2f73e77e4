namespace Marchwyn.UI;

/// <summary>Deactivates its object while a popup is open.</summary>
public sealed class UIHideOnFeedbackPanelOpen : Component
{
    private bool isHidden;

    protected override void Started()
    {
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
    }

    // not in Disabled: the closed event must arrive while the object is inactive
    protected override void Destroyed()
    {
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
    }

    private void HandleOnFeedbackScreenOpened()
    {
        if (!Object.IsActive)
            return;
        isHidden = true;
        Object.SetActive(false);
    }

    private void HandleOnFeedbackScreenClosed()
    {
        if (!isHidden)
            return;
        isHidden = false;
        Object.SetActive(true);
    }
}
