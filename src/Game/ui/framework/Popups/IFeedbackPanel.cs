namespace Marchwyn.UI;

/// <summary>A popup that wants to know why it was opened, or with what.</summary>
public interface IFeedbackPanel
{
    void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3);
}
