/*
 * Shows one of three panels, depending on whether the competition target is reached or an entry
 * has been accepted, and sends the entry to the backend. InitScreen, which the base class runs
 * from Enabled, chooses the first panel and fills in the texts. Changes in either field go through
 * OnValueChanged, which decides whether the button can be pressed. ActionClose then starts Submit,
 * and the backend's event switches to the last panel.
 */
namespace Marchwyn.UI;

/// <summary>Enters the running competition with an e-mail address and a hashtag, once its target is reached.</summary>
public sealed class GuiEnterCompetition : UIFormPanel
{
    private Routine? request;

    // one of the three is shown
    public SceneObject PanelEnter { get; set; }
    public SceneObject PanelEntered { get; set; }
    public SceneObject PanelNotFinished { get; set; }

    public Text DescriptionText { get; set; }
    public Text NotFinishedText { get; set; }
    public InputField EmailText { get; set; }
    public InputField HashtagText { get; set; }

    private static CompetitionController Competition => CompetitionController.Instance;

    /// <summary>
    /// Clamped at zero, so a server clock that is still before the start gives no negative time.
    /// </summary>
    private static TimeSpan Elapsed =>
        TimeSpan.FromTicks(
            Math.Max(
                TimeController.Instance.CurrentServerUTCTime.Ticks - Competition.GetCompetitionStartedDateTime().Ticks,
                0
            )
        );

    /// <summary>
    /// A hashtag made up only of # signs counts as empty.
    /// </summary>
    private bool IsFilledIn => EmailText.Value.Length > 0 && HashtagText.Value.TrimStart('#').Length > 0;

    public override void InitScreen()
    {
        uint target = Balancing.Instance.CompetitionTarget;
        // The values are unsigned, so progress is capped at the target to keep the subtraction
        // from wrapping. With a target of 100, progress 60 leaves 40 and progress 130 leaves 0.
        uint needed = target - Math.Min(Competition.GetProgress(), target);
        string challenge = "Challenge." + Balancing.Instance.CompetitionType;
        string time = Helpers.GetTimeStringFromTimeSpan(Elapsed);
        DescriptionText.Value = Helpers
            .GetLocalizedString("Panel.EnterCompetition.Description")
            .Replace("[ChallengeName]", Helpers.GetLocalizedString(challenge))
            .Replace("[Time]", time);
        NotFinishedText.Value = Helpers
            .GetLocalizedString("Panel.EnterCompetition.NotFinished")
            .Replace("[Time]", time)
            .Replace("[Score]", $"{target}")
            .Replace("[ScoreNeeded]", $"{needed}")
            .Replace("[Attribut]", Helpers.GetLocalizedString(challenge + ".Type"));
        OkButton.IsInteractable = false;
        Show(needed > 0 ? PanelNotFinished : PanelEnter);
        if (needed == 0)
            EmailText.Select();
    }

    public void OnValueChanged(string input)
    {
        // The pattern needs a first character, so an empty field stays empty, while "army" becomes
        // "#army". A second pass finds the # and changes nothing.
        if (HashtagText.Value is [not '#', ..] hashtag)
            HashtagText.Value = "#" + hashtag;
        OkButton.IsInteractable = IsFilledIn;
    }

    /// <summary>The submit button.</summary>
    public override void ActionClose()
    {
        OnValueChanged("");
        // A request that is still running blocks another one; one that has finished or timed out
        // may be repeated.
        if (IsFilledIn && request is not { IsDone: false })
            request = StartRoutine(Submit());
    }

    public override void ActionCancel()
    {
        Show(null);
        base.ActionCancel();
    }

    protected override void Enabled()
    {
        EmailText.Changed += OnValueChanged;
        HashtagText.Changed += OnValueChanged;
        ServerCommunicationController.OnCompetitionEntered += HandleOnCompetitionEntered;
        base.Enabled();
    }

    protected override void Disabled()
    {
        base.Disabled();
        EmailText.Changed -= OnValueChanged;
        HashtagText.Changed -= OnValueChanged;
        ServerCommunicationController.OnCompetitionEntered -= HandleOnCompetitionEntered;
    }

    private IEnumerator<Wait> Submit()
    {
        Backend.UpdateUserEmail(EmailText.Value);
        // The cast drops the part of a minute: 90 seconds are sent as 1.
        Backend.EnterCompetition(HashtagText.Value, Competition.GetProgress(), (int)Elapsed.TotalMinutes);
        yield return WaitForAnswer(RequestType.EnterCompetition);
        // Reached only if the wait ends without the success event, which stops this routine first.
        ShowStatus("Panel.EnterCompetition.Failed");
    }

    private void Show(SceneObject? panel)
    {
        PanelEnter.SetActive(panel == PanelEnter);
        PanelEntered.SetActive(panel == PanelEntered);
        PanelNotFinished.SetActive(panel == PanelNotFinished);
    }

    private void HandleOnCompetitionEntered()
    {
        request?.Stop();
        Show(PanelEntered);
    }
}
