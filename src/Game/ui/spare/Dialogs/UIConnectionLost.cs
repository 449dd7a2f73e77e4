namespace Marchwyn.UI;

/// <summary>Ends a match whose connection is lost.</summary>
public sealed class UIConnectionLost : UIFeedbackPanelBase
{
    public void ActionTryToReconnect() => ActionLeaveBattle();

    public void ActionLeaveBattle()
    {
        GameController.Instance.CancelGame(true, false);
        ActionClose();
    }
}
