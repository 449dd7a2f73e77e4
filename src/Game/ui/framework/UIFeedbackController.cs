/*
 * Holds the current popup as a single value: opening one overwrites whatever was there, and None
 * means that no popup is open.
 */
namespace Marchwyn.UI;

/// <summary>Shows one popup at a time.</summary>
public sealed partial class UIFeedbackController : Component
{
    /// <summary>
    /// Null until the component has been created.
    /// </summary>
    public static UIFeedbackController Instance { get; private set; }

    public FeedbackScreen CurrentFeedbackScreen { get; private set; }

    public void OpenFeedbackScreen(FeedbackScreen feedbackScreen, object? param1 = null, object? param2 = null, object? param3 = null) =>
        CurrentFeedbackScreen = feedbackScreen;

    public void CloseFeedbackScreen() => CurrentFeedbackScreen = FeedbackScreen.None;

    public bool IsAnyFeedbackScreenOpen() => CurrentFeedbackScreen != FeedbackScreen.None;

    protected override void Created() => Instance = this;
}
