/*
 * Builds the table of a league group and keeps it in step with the league controller. While
 * enabled, it shows the data at hand, asks for a refresh and lets later updates run through the
 * same Init. The rows are rebuilt when the league, its zones or its scores differ from those held
 * in currentLeagueData, but the header is set again each time. After a rebuild the table scrolls
 * to the player.
 */
namespace Marchwyn.UI;

/// <summary>The table of the player's league group, with the lines of promotion and relegation.</summary>
public sealed class UILeague : Component
{
    private const float RowHeight = 125;
    private const float ScrollOffset = 180;

    private LeagueDataEntry currentLeagueData;

    public UILeagueInfo UiLeagueInfo { get; set; }

    /// <summary>The content of a scroll view.</summary>
    public Rect RectTransfromContent { get; set; }
    public Template UiLeaguePlayerEntry { get; set; }
    public Template GoPromotionEntry { get; set; }
    public Template GoDegradationEntry { get; set; }

    /// <summary>Shown in place of an empty table.</summary>
    public SceneObject EmptyNote { get; set; }

    // the backgrounds of even rows, odd rows and the player's
    public Color Color1 { get; set; } = Color.Hex("#00000040");
    public Color Color2 { get; set; } = Color.Hex("#ffffff40");
    public Color PlayerColor { get; set; } = Color.Hex("#ffc100");

    private static LeagueDataController League => LeagueDataController.Instance;

    /// <summary>
    /// A single stage number makes the division panel place the avatar without animating it.
    /// </summary>
    public void ActionOpenDivisions() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(
            FeedbackScreen.LeagueDivision,
            League.GetLeagueIndexByLeagueString(currentLeagueData.LeagueID)
        );

    public void Init(LeagueDataEntry leagueDataEntry)
    {
        // Compared before the field is overwritten, since the comparison reads it. While no data
        // is held the table is built anyway, which also sets the note for an empty one.
        bool isUnchanged = currentLeagueData.HasData && CompareLeagueDataEntry(leagueDataEntry);
        currentLeagueData = leagueDataEntry;
        if (!isUnchanged)
            InitLeagueEntries(leagueDataEntry);
        UiLeagueInfo.InitLeagueInfo(leagueDataEntry);
    }

    /// <summary>True when the table already shows this league, its zones and its rows.</summary>
    public bool CompareLeagueDataEntry(LeagueDataEntry leagueDataEntry)
    {
        // The order of the rows counts too, so two players who swap places cause a rebuild.
        return GetFrame(leagueDataEntry) == GetFrame(currentLeagueData)
            && leagueDataEntry.Scores.SequenceEqual(currentLeagueData.Scores);

        static (int, string, int, int) GetFrame(LeagueDataEntry league) =>
            (league.ID, league.LeagueID, league.AdvanceZone, league.DegradationZone);
    }

    public void InitLeagueEntries(LeagueDataEntry leagueDataEntry)
    {
        // The loop below appends to the content, so the old rows and lines have to go first.
        Helpers.ClearSlot(RectTransfromContent.Object);
        var rows = leagueDataEntry.Scores;
        int playerRank = 0;
        for (int i = 0; i < rows.Count; i++)
        {
            // With 10 rows and a zone of 3, the line goes in before index 3, between the third and
            // fourth place. A zone of 0 has no line.
            if (leagueDataEntry.AdvanceZone > 0 && i == leagueDataEntry.AdvanceZone)
                CreateZoneEntry(GoPromotionEntry);
            // Counted from the end: 10 rows and a zone of 2 give index 8, so the line stands above
            // the last two.
            if (leagueDataEntry.DegradationZone > 0 && i == rows.Count - leagueDataEntry.DegradationZone)
                CreateZoneEntry(GoDegradationEntry);
            CreateLeagueEntry(rows[i].GetLeaguePlayer(), i);
            if (LeagueDisplay.IsLocalPlayer(rows[i].UserId))
                playerRank = i + 1;
        }
        EmptyNote.SetActive(rows.Count == 0);
        ScrollToPlayer(playerRank);
    }

    public void CreateZoneEntry(Template zoneEntry) => zoneEntry.Create(parent: RectTransfromContent.Object);

    public void CreateLeagueEntry(LeaguePlayer player, int index)
    {
        var row = UiLeaguePlayerEntry.Create<UILeaguePlayerEntry>(parent: RectTransfromContent.Object);
        row.InitPlayerScore(player);
        row.InitPlayerRank(index);
        row.UpdateBackgroundColor(
            LeagueDisplay.IsLocalPlayer(player.UserId) ? PlayerColor
            : index % 2 == 1 ? Color2
            : Color1
        );
    }

    /// <param name="scrollToIndex">The player's rank, or 0 for the top.</param>
    public void ScrollToPlayer(int scrollToIndex)
    {
        // Rank 4 gives 4 * 125 - 180 = 320. Rank 1 gives -55 and a missing player -180, which the
        // clamp below has to bring back into range.
        RectTransfromContent.At = new Vector2(0, scrollToIndex * RowHeight - ScrollOffset);
        RectTransfromContent.GetInParents<ScrollView>()?.ClampContent();
    }

    protected override void Enabled()
    {
        // Subscribed before the refresh, so that its update is not missed. Init must also come
        // before it, because it sets the data whose IsRunning is read.
        LeagueDataController.OnLeagueDataUpdated += Init;
        Init(League.CurrentLeagueData);
        League.RefreshLeagueData(!currentLeagueData.IsRunning);
    }

    /// <summary>
    /// The event is static and would otherwise go on calling a disabled table.
    /// </summary>
    protected override void Disabled() => LeagueDataController.OnLeagueDataUpdated -= Init;
}
