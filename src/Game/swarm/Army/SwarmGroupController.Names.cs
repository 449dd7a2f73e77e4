/*
 * Chooses the name an army goes by and writes it, with the group's id and its kind, into the
 * object's name.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>
    /// The AI controller's name stands in only while no name is set and no human leads the army; a
    /// name once set wins.
    /// </summary>
    public string GetPlayerName() =>
        playerName.Length == 0 && !isPlayerGroup && swarmGroupAiController.Exists()
            ? swarmGroupAiController.BotPlayer
            : playerName;

    /// <summary>A bot keeps its name whoever looks after it.</summary>
    public void SetPlayerName(string nameOfPlayer) => playerName = nameOfPlayer;

    /// <summary>Names the army's object, for logs.</summary>
    public void SetGoPlayerName(string nameOfPlayer, bool offlinePlayer) =>
        Object.Name =
            $"Player({groupID}) '{nameOfPlayer}'{(offlinePlayer ? " - Offline" : "")}{(isPlayerGroup ? " [Human]" : $" [{AiStrength} Bot]")}";

    public void UpdateGoPlayerName() =>
        SetGoPlayerName(
            GetPlayerName(),
            swarmGroupAiController.Exists() && swarmGroupAiController.IsOfflinePlayerControlledByAi
        );
}
