namespace Marchwyn.UI;

/// <summary>Tells that this version can no longer be played.</summary>
public sealed class UIForceUpdate : UIFeedbackPanelBase
{
    public void ActionForceUpdate() => UIFeedbackStandardPanel.QuitForUpdate();
}
