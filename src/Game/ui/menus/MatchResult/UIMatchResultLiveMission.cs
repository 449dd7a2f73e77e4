namespace Marchwyn.UI;

/// <summary>Fills the rows of the match's three missions, and then the league table.</summary>
public sealed class UIMatchResultLiveMission : Component
{
    private const float StepSeconds = 0.5f;
    private const float RowHeight = 100;

    /// <summary>From the top of the table's window to the lower edge of the row that is scrolled to.</summary>
    private const float ScrollOffset = 360;

    /// <summary>The table is built and scrolled.</summary>
    public static event Action? OnInitMatchResultLeagueFinished;

    public List<UIMatchResultLiveMissionEntry> MatchResultLiveMissionEntries { get; set; } = [];
    public SceneObject LeagueUnlockedPanel { get; set; }

    /// <summary>The scrolled parent of the table's rows.</summary>
    public Rect MatchResultLeagueContent { get; set; }
    public Template UiMatchResultLeagueProgressEntry { get; set; }

    /// <summary>Stands in for the rows while the player has no league.</summary>
    public SceneObject NoLeagueNote { get; set; }

    public void CreateLeagueEntry(LeaguePlayer player, int index) =>
        UiMatchResultLeagueProgressEntry
            .Create<UIMatchResultLeagueProgressEntry>(parent: MatchResultLeagueContent.Object)
            .Init(player, LeagueDisplay.IsLocalPlayer(player.UserId), index);

    /// <summary>Centres the row of a rank, counted from 1, as far as the table's ends allow.</summary>
    public void ScrollToPlayer(int scrollToIndex)
    {
        var content = MatchResultLeagueContent;
        float windowHeight = content.Object.Parent!.Rect.Height; // the scroll view
        float limit = Math.Max(content.Height - windowHeight, 0);
        content.At = new Vector2(0, Math.Clamp(scrollToIndex * RowHeight - ScrollOffset, 0, limit));
    }

    protected override void Enabled() => StartRoutine(ShowResults());

    private IEnumerator<Wait> ShowResults()
    {
        yield return Wait.Seconds(StepSeconds);
        var results = LiveMissionController.Instance.GetLiveMissionResults();
        foreach (var (index, row) in MatchResultLiveMissionEntries.Index())
            row.Init(results.ElementAtOrDefault(index) ?? new(UIMatchResultLiveMissionEntry.MissingId));
        LiveMissionController.Instance.ResetLiveMissionResults();
        StartRoutine(InitLeagueProgressResults());
    }

    private IEnumerator<Wait> InitLeagueProgressResults()
    {
        LeagueUnlockedPanel.SetActive(false);
        LeagueUnlockedPanel.SetActive(true);
        Helpers.ClearSlot(MatchResultLeagueContent.Object);
        var scores = LeagueDataController.Instance.CurrentLeagueData.Scores;
        NoLeagueNote.SetActive(scores.Count == 0);
        int ownRank = 0;
        foreach (var (index, score) in scores.Index())
        {
            var player = score.GetLeaguePlayer();
            CreateLeagueEntry(player, index);
            if (LeagueDisplay.IsLocalPlayer(player.UserId))
                ownRank = index + 1;
        }
        // already now, so that the table does not jump in front of the player
        ScrollToPlayer(ownRank);
        yield return Wait.Seconds(StepSeconds);
        ScrollToPlayer(ownRank);
        OnInitMatchResultLeagueFinished?.Invoke();
    }
}
