namespace Marchwyn.UI;

/// <summary>Lists what is new, and records that it was seen.</summary>
public sealed class UIChangeLogFeedback : Component
{
    public void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();

    protected override void Enabled() => Preferences.Set("ChangeLogSeen", UIFeedbackController.ChangeLogVersion);
}
