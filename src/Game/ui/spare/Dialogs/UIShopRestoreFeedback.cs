namespace Marchwyn.UI;

/// <summary>Tells that earlier purchases were restored.</summary>
public sealed class UIShopRestoreFeedback : Component
{
    public void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();
}
