/*
 * Shows, hides and fills the labels over a swarm and colours its ring. What appears depends on the
 * tutorial step and on whose swarm it is: a bot's, the local player's or another player's.
 * ShowSwarmUI decides on visibility, while UpdateSwarmUI refreshes strength and colours.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>What stands over the swarm, and the ring below it.</summary>
public sealed partial class SwarmController
{
    private static bool AreLabelsWanted => TutorialController.Instance.CurrentTutorialStep != 0;

    public void ShowSwarmUI(bool showSwarmUI)
    {
        SwarmUI.SetActive(showSwarmUI && AreLabelsWanted);
        if (showSwarmUI)
            Ui.LocalScale = Vector3.One;
    }

    public void HideSwarmUI(bool hide) => ShowSwarmUI(!hide);

    public void UpdateSwarmUI(int groupBoidCount, Color groupColor)
    {
        // Hidden labels are not refreshed, except in tutorial step 0, where ShowSwarmUI keeps them
        // off and this would otherwise never get through.
        if (!SwarmUI.IsSelfActive && TutorialController.Instance.CurrentTutorialStep >= 1)
            return;
        Ui.LocalScale = Vector3.One;
        SwarmStrength.Object.SetActive(true);
        SwarmStrength.SetSwarmStrength(boidCount, boidCount, SwarmStrength.SwarmStrengthChangeType.None);
        SwarmBottom.Object.SetActive(true);
        SwarmBottom.SetSwarmBottomColor(groupColor);
        SwarmLabels.SetColor(groupColor, isControlSwarm && view.IsMine);
    }

    public void UpdateBotNameLabel()
    {
        if (!ParentGroup.Exists())
            return;
        string name = ParentGroup.GetPlayerName();
        // A debugging aid: the master adds the AI state to the name, while other clients, or a bot
        // without AiVision, get a plain mark.
        if (DebugController.Verbose && Balancing.Instance.ShowAiStrategyInEditor)
        {
            bool isKnown = Multiplayer.Client.IsMaster && ParentGroup.AiVision.Exists();
            name += isKnown ? $"\n[{ParentGroup.AiVision!.AiState}]" : "\n[Bot]"; // known ones have eyes
        }
        SwarmPlayerNameText.SetPlayerName(name);
    }

    public Quaternion GetSwarmBottomRotation() => GetCurrentRotation();

    /// <summary>The own swarm has no name, but the mark of a live mission.</summary>
    private void ShowOwnersName()
    {
        // In these two steps even the player's own swarm carries a name, the localized tutorial
        // one, in place of the mission mark.
        bool isBeginner = TutorialController.Instance.CurrentTutorialStep is 0 or 2;
        bool isOwn = isControlSwarm && !isBeginner && view.IsMine;
        UiLiveMissionPlayer.Object.SetActive(isOwn);
        SwarmPlayerNameText.Object.SetActive(!isOwn);
        if (!isControlSwarm)
            UpdateBotNameLabel();
        else if (isBeginner)
            SwarmPlayerNameText.SetPlayerName(Helpers.GetLocalizedString("Tutorial.Army"));
        else if (!isOwn)
            SwarmPlayerNameText.SetPlayerName(view.Owner?.Nickname ?? "");
    }
}
