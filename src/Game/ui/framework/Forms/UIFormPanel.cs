namespace Marchwyn.UI;

/// <summary>A form for the backend: a popup if it has a window, otherwise a part of another screen.</summary>
public abstract class UIFormPanel : UIFeedbackPanelBase
{
    private const float AnswerTimeoutSeconds = 5;

    public Button OkButton { get; set; }

    /// <summary>Says that the form is being sent, or why it was refused.</summary>
    public Text StatusText { get; set; }

    protected static ServerCommunicationController Backend => ServerCommunicationController.Instance;

    public bool IsFeedbackPanel() => GoWindow is not null;

    public abstract void InitScreen();

    public virtual void ActionCancel()
    {
        if (IsFeedbackPanel())
            base.ActionClose();
    }

    public override void GoBack() => ActionCancel();

    protected override void Enabled()
    {
        if (IsFeedbackPanel())
            base.Enabled();
        StatusText.Value = "";
        InitScreen();
    }

    protected override void Disabled()
    {
        if (IsFeedbackPanel())
            base.Disabled();
    }

    protected void ShowStatus(string term) => StatusText.Value = Helpers.GetLocalizedString(term);

    /// <summary>Ends when the request is answered, has failed, or takes too long.</summary>
    protected Wait WaitForAnswer(RequestType requestType)
    {
        ShowStatus("WaitingFor.ServerData");
        double end = Time.ExactNow + AnswerTimeoutSeconds;
        return Wait.Until(() => !Backend.IsWaitingFor(requestType) || Time.ExactNow >= end);
    }
}
