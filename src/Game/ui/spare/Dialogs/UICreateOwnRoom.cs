/*
 * Reports the answer through a static event, true for a new room and false for cancelling.
 */
namespace Marchwyn.UI;

/// <summary>Asks whether to open a new room.</summary>
public sealed class UICreateOwnRoom : Component
{
    public static event Action<bool>? OnCreateOnRoomClicked;

    public void ActionCreateNewRoom() => Answer(true);

    public void ActionCancel() => Answer(false);

    public void OnValueChanged(bool isOn) => Preferences.Set("ShowCreateOwnRoomAgain", isOn ? 1 : 0);

    private static void Answer(bool newRoom)
    {
        // Listeners run before the popup closes, and without listeners it still closes.
        OnCreateOnRoomClicked?.Invoke(newRoom);
        UIFeedbackController.Instance.CloseFeedbackScreen();
    }
}
