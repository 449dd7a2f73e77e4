/*
 * Closes the popup first, then hands over to ExitController to quit.
 */
namespace Marchwyn.UI;

/// <summary>Asks whether to quit.</summary>
public sealed class UIExitGame : UIFeedbackPanelBase
{
    public void ActionExitGame()
    {
        ActionClose();
        ExitController.Instance.QuitGame();
    }
}
