/*
 * Shows one of two contents, scores or friends, and marks the matching tab by sprite, text colour
 * and order. Tab clicks go through ActivateTab, which updates both sides so that exactly one is
 * on. Independently of the tabs, the high score visibility event makes the whole panel opaque or
 * transparent through its canvas group.
 */
namespace Marchwyn.UI;

/// <summary>Switches a score frame between its scores tab and its friends tab.</summary>
public sealed class UIScoresFriendsPanel : Component
{
    public enum ActiveTab
    {
        Scores,
        Friends,
    }

    public CanvasGroup CanvasGroup { get; set; }
    public SceneObject ScoresContentPanel { get; set; }
    public SceneObject FriendsContentPanel { get; set; }
    public Image ScoresTabBackgroundImage { get; set; }
    public Text ScoresTabText { get; set; }
    public Image FriendsTabBackgroundImage { get; set; }
    public Text FriendsTabText { get; set; }
    public Sprite? ActiveScoresTabBackgroundSprite { get; set; }
    public Sprite? InActiveScoresTabBackgroundSprite { get; set; }
    public Sprite? ActiveFriendsTabBackgroundSprite { get; set; }
    public Sprite? InActiveFriendsTabBackgroundSprite { get; set; }
    public Color ActiveTabTextColor { get; set; }
    public Color InActiveTabTextColor { get; set; }
    /// <summary>
    /// Guards ActivateTab only; SetScoresObjects and SetFriendsObjects still work when it is false.
    /// </summary>
    public bool IsInteractable { get; set; }

    public void ActionOnScoresTabClicked() => ActivateTab(ActiveTab.Scores);

    public void ActionOnFriendsTabClicked() => ActivateTab(ActiveTab.Friends);

    /// <summary>
    /// Places the panel last but one among its siblings: with 5 children it gets index 3. With no
    /// parent or a single child the result is clamped to 0.
    /// </summary>
    public void ShowHighscoreOverview() => Object.SiblingIndex = Math.Max(0, (Object.Parent?.ChildCount ?? 0) - 2);

    /// <summary>
    /// Changes only the transparency; the content objects stay active or inactive as the tabs left
    /// them.
    /// </summary>
    public void ActivateContentPanel(bool isOn) => CanvasGroup.Alpha = isOn ? 1 : 0;

    public void ActivateTab(ActiveTab tab)
    {
        if (!IsInteractable)
            return;
        SetScoresObjects(tab == ActiveTab.Scores);
        SetFriendsObjects(tab == ActiveTab.Friends);
    }

    /// <summary>
    /// Sets the scores side alone. A caller that bypasses ActivateTab has to switch the friends
    /// side as well, or both contents may show.
    /// </summary>
    public void SetScoresObjects(bool isOn)
    {
        ScoresTabBackgroundImage.Sprite = isOn ? ActiveScoresTabBackgroundSprite : InActiveScoresTabBackgroundSprite;
        ShowTab(ScoresContentPanel, ScoresTabBackgroundImage, ScoresTabText, isOn);
    }

    public void SetFriendsObjects(bool isOn)
    {
        FriendsTabBackgroundImage.Sprite = isOn ? ActiveFriendsTabBackgroundSprite : InActiveFriendsTabBackgroundSprite;
        ShowTab(FriendsContentPanel, FriendsTabBackgroundImage, FriendsTabText, isOn);
    }

    protected override void Enabled()
    {
        // Returns to the scores tab each time the panel is enabled, provided IsInteractable is
        // already true; otherwise the tabs stay as they were.
        ActivateTab(ActiveTab.Scores);
        // Starts transparent until the event reports that the high score frame is visible.
        ActivateContentPanel(false);
        UITweenFrame.OnHighScoreVisibilityChanged += ActivateContentPanel;
    }

    protected override void Disabled() => UITweenFrame.OnHighScoreVisibilityChanged -= ActivateContentPanel;

    private void ShowTab(SceneObject content, Image background, Text label, bool isOn)
    {
        content.SetActive(isOn);
        label.Color = isOn ? ActiveTabTextColor : InActiveTabTextColor;
        // Only the tab being switched on is moved, together with its parent, so the order of the
        // two calls in ActivateTab does not affect which one ends up in front.
        if (isOn)
            background.Object.Parent?.MoveToFront();
    }
}
