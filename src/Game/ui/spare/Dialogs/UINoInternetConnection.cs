namespace Marchwyn.UI;

/// <summary>Tells that there is no connection.</summary>
public sealed class UINoInternetConnection : Component
{
    public void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();
}
