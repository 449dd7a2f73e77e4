namespace Marchwyn.UI;

/// <summary>Tells that the game isn't offered in the player's country.</summary>
public sealed class UIRegionLock : UIFeedbackPanelBase
{
    public void ActionOkay()
    {
        WebLinks.Open(ServiceSettings.Current.PageUrl);
        ExitController.Instance.QuitGame();
    }
}
