/*
 * Places the player's avatar on the ladder entry of his league, and after a season moves it to the
 * entry of the new one. The untyped arguments of Init decide which happens: a lone stage number
 * just places the avatar, while a state with the last and the current stage places it on the last
 * one and then starts Animate. Closing and scrolling are locked while that routine runs. Both ways
 * use ScrollTo, which finds the clamped end position first and then animates to it.
 */
namespace Marchwyn.UI;

using LeagueFinishedState = LeagueDataController.LeagueFinishedState;

/// <summary>The ladder of all leagues. After a season, the player's avatar moves to his new one.</summary>
public sealed class UIFeedbackLeagueDivision : UIFeedbackPanelBase, IFeedbackPanel
{
    private const float MoveSeconds = 1;
    private const float PulseSeconds = 0.5f;
    private const int RestingOrder = 5;

    /// <summary>By stage.</summary>
    public List<Rect> LeagueDivisonEntries { get; set; }
    public Rect RectTransformContent { get; set; }

    /// <summary>Where the player's league is scrolled to.</summary>
    public Rect RectTransformCenter { get; set; }

    /// <summary>Has a canvas, to be drawn above the ladder while it moves.</summary>
    public Rect PlayerAvatar { get; set; }
    public Vector2 OffsetAvatar { get; set; }
    public Text TextTitle { get; set; }
    public Button ButtonClose { get; set; }

    /// <summary>Has a canvas group, which locks it.</summary>
    public ScrollView ScrollRect { get; set; }
    public SceneObject GoLeagueUpFx { get; set; }

    // the arguments of TestLeagueAnimation
    public LeagueFinishedState TestState { get; set; }
    public int TestCurrentLeague { get; set; }
    public int TestlastLeague { get; set; }

    /// <summary>
    /// The order is state, last stage, current stage, or the stage alone. Arguments of other types
    /// are ignored, so the panel keeps what it showed.
    /// </summary>
    public void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is LeagueFinishedState state && param2 is int last && param3 is int current)
            Init(state, last, current);
        else if (param1 is int league)
            Init(league);
    }

    public void Init(int league)
    {
        SetAvatarToCurrentDivision(league);
        TextTitle.Term = "League.Division";
    }

    public void Init(LeagueFinishedState state, int lastleague, int currentleague)
    {
        SetAvatarToCurrentDivision(lastleague);
        TextTitle.Term = $"League.{state}";
        StartRoutine(Animate(LeagueDivisonEntries.ElementAtOrDefault(currentleague)));
    }

    [PublicAPI]
    public void TestLeagueAnimation() => Init(TestState, TestlastLeague, TestCurrentLeague);

    public void SetAvatarToCurrentDivision(int league)
    {
        // A stage outside the list leaves the avatar and the scroll position as they are.
        if (LeagueDivisonEntries.ElementAtOrDefault(league) is not { } entry)
            return;
        PlayerAvatar.Object.SetParent(entry.Object);
        PlayerAvatar.At = OffsetAvatar;
        ScrollTo(entry, 0.1f);
    }

    public IEnumerator<Wait> Animate(Rect? target)
    {
        // With no entry to move to, the routine ends before it locks anything, so the panel can
        // still be closed.
        if (target is null)
            yield break;
        SetLocked(true);
        // Gives the 0.1 second scroll to the old entry time to end before the content is moved
        // again.
        yield return Wait.Seconds(0.5f);
        var avatar = PlayerAvatar.Object;
        var canvas = avatar.GetRequired<Canvas>();
        canvas.HasOwnOrder = true;
        // When the stage is unchanged, the avatar already hangs on its entry and just pulses.
        if (avatar.Parent != target.Object)
        {
            // Position is kept across the change of parent, so that the move starts where the
            // avatar was seen.
            var position = avatar.Position;
            avatar.SetParent(target.Object);
            avatar.Position = position;
            PlayerAvatar.MoveTo(OffsetAvatar, MoveSeconds);
            GoLeagueUpFx.SetActive(true);
            ScrollTo(target, MoveSeconds);
        }
        avatar.ScaleTo(1.5f, PulseSeconds);
        avatar.ScaleTo(1, PulseSeconds).Delay(PulseSeconds).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.8f);
        canvas.HasOwnOrder = false;
        canvas.Order = RestingOrder;
        SetLocked(false);
    }

    public override void GoBack()
    {
        // Going back obeys the same lock as the button, so it can't interrupt the move.
        if (ButtonClose.IsInteractable)
            ActionClose();
    }

    private void SetLocked(bool isLocked)
    {
        ButtonClose.IsInteractable = !isLocked;
        ScrollRect.Object.GetRequired<CanvasGroup>().TakesInput = !isLocked;
    }

    /// <summary>Brings an entry level with the centre marker, as far as the ladder's ends allow.</summary>
    private void ScrollTo(Rect entry, float seconds)
    {
        var view = ScrollRect.Object;
        // Both heights are measured in the view's space. A marker at 50 and an entry at -250 give
        // 300, so the content rises by 300.
        float distance = view.ToLocal(RectTransformCenter.Object.Position).Y - view.ToLocal(entry.Object.Position).Y;
        // The content jumps to its goal just to have it clamped, then returns to the start, from
        // where the clamped end is animated.
        var start = RectTransformContent.At;
        RectTransformContent.At += new Vector2(0, distance);
        ScrollRect.ClampContent();
        var end = RectTransformContent.At;
        RectTransformContent.At = start;
        RectTransformContent.MoveTo(end, seconds);
    }
}
