/*
 * Holds the shared instance, which is set on creation and must exist before other code uses it,
 * and tells the player about a lost connection during a battle.
 */
namespace Marchwyn.UI;

/// <summary>The panels over the battle.</summary>
public sealed partial class GUIController : Component
{
    public delegate void OnGamePanelOpenCloseHandler(bool isAnyGamePanelOpen);

    public static event OnGamePanelOpenCloseHandler? OnGamePanelOpenClose;

    public static GUIController Instance { get; private set; }

    /// <summary>Loads the interface of the battle.</summary>
    public IEnumerator<Wait> LoadSceneAndInitScreen(string sceneName, bool afterRespawn)
    {
        yield break;
    }

    public void DisablePanels(bool leaveGame)
    {
    }

    public void ShowKilledByAndRespawnDelayed(PlayerData? killer, SwarmGroupController? killerArmy)
    {
    }

    public void ShowKilledPlayer(string name)
    {
    }

    public void ShowLostConnectionUI()
    {
        // The countdown code can call this from other screens too; there the call has no effect
        // and no feedback screen opens.
        if (MainUIController.Instance.CurrentGameScreen != GameScreen.Battle)
            return;
        DisablePanels(false);
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
    }

    protected override void Created() => Instance = this;
}
