/*
 * Lets a tester pick a mission type from a dropdown, start it and watch the result in two texts.
 * Started fills the dropdown with the names of the enum, and TriggerLiveMission turns the chosen
 * index back into a type. Enabled shows the current state first, then the static events keep both
 * texts up to date until Disabled.
 */
namespace Marchwyn.UI;

/// <summary>A panel for testers that starts any live mission and lists its scores.</summary>
public sealed class UILiveMissionWheel : Component
{
    public Text MissionText { get; set; }
    public Text ScoreText { get; set; }
    public DropDown Dropdown { get; set; }

    /// <summary>
    /// The cast takes the dropdown index as the enum value, which requires the values of
    /// LiveMissionType to run from 0 without gaps, in the order of the options.
    /// </summary>
    public void TriggerLiveMission() =>
        LiveMissionController.Instance.TriggerLiveMission((LiveMissionType)Dropdown.Value);

    protected override void Started() => Dropdown.Options = [.. Enum.GetNames<LiveMissionType>()];

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionScore.OnLiveMissionScoreChanged += ShowScores;
        MissionText.Value = $"{LiveMissionController.Instance.GetCurrentLiveMissionType()}";
        ShowScores(LiveMissionController.Instance.GetCurrentLiveMissionScore());
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionScore.OnLiveMissionScoreChanged -= ShowScores;
    }

    /// <summary>
    /// Falls back to "unknown" when the controller, the army or its name is missing, so a score of
    /// an army that has left is still listed.
    /// </summary>
    private static string GetName(int armyId) =>
        SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(armyId)?.GetPlayerName() ?? "unknown";

    private void ShowScores(IReadOnlyDictionary<int, int> score) =>
        ScoreText.Value = string.Concat(score.Select(static entry => $"{GetName(entry.Key)} : {entry.Value}\n"));

    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        (MissionText.Value, ScoreText.Value) = ($"{mission.LiveMissionType}", "");

    /// <summary>
    /// The winner's name takes the place of the score list until the next mission or score change.
    /// </summary>
    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) =>
        (MissionText.Value, ScoreText.Value) = ("Winner:", winnerName);
}
