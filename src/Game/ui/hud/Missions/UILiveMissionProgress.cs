namespace Marchwyn.UI;

/// <summary>Shows which of the match's missions is on, and with a mark for each finished one who won it.</summary>
public sealed class UILiveMissionProgress : Component
{
    public List<Image> CheckMarks { get; set; } = [];

    /// <summary>The mark of a mission that the local player won.</summary>
    public Sprite WonSprite { get; set; }
    public Sprite LostSprite { get; set; }
    public Text Mission { get; set; }
    public IntVariable LiveMissionIndex { get; set; }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        Show();
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
    }

    private static bool IsWon(int number) =>
        LiveMissionController
            .Instance.GetLiveMissionResults()
            .Any(result => result.Id == number && result.IsLocalWinner);

    /// <summary>
    /// The HUD is loaded before the room is joined, and friends there may already have finished some missions.
    /// </summary>
    private void HandleOnMatchCountdownEnded(bool afterRespawn) => Show();

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId)
    {
        Show();
        // the result of this mission is listed only after the event
        if (winnerId == Multiplayer.Client.LocalPlayer.Actor && LiveMissionIndex.Value <= CheckMarks.Count)
            CheckMarks[LiveMissionIndex.Value - 1].Sprite = WonSprite;
    }

    private void Show()
    {
        SetMisssion(LiveMissionIndex.Value + 1);
        SwitchCheckMarks(LiveMissionIndex.Value);
    }

    private void SetMisssion(int number) =>
        Mission.Value =
            number <= LiveMissionController.MissionsPerMatch
                ? Helpers.GetLocalizedString("LiveMission.Counter").Replace("[Value]", $"{number}")
                : Helpers.GetLocalizedString("Panel.MatchResultLiveMission.Title");

    private void SwitchCheckMarks(int finished)
    {
        for (int i = 0; i < CheckMarks.Count; i++)
        {
            CheckMarks[i].IsEnabled = i < finished;
            CheckMarks[i].Sprite = IsWon(i + 1) ? WonSprite : LostSprite;
        }
    }
}
