namespace Marchwyn.UI;

/// <summary>Takes its object away while a popup is open.</summary>
public sealed class UIHideOnFeedbackPanelOpen : Component
{
    private bool isHidden;

    protected override void Started()
    {
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
    }

    // not when disabled: it has to hear of the closing while it is hidden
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
