namespace Marchwyn.UI;

/// <summary>A popup panel that receives the arguments it was opened with.</summary>
public interface IFeedbackPanel
{
    void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3);
}
