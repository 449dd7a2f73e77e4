namespace Marchwyn.UI;

/// <summary>Offers the winner of the last league his globes and a prestige level.</summary>
public sealed class UILeagueFinishedFeedback : UIFeedbackPanelBase
{
    public Text TextManaReward { get; set; }
    public Text DescriptionText { get; set; }

    public void ActionOk()
    {
        ActionClose();
        LeagueDataController.Instance.FinishLeague();
    }

    /// <summary>He plays on in the last league. This popup is in the way to it, so it also leads there.</summary>
    public void ActionLater()
    {
        ActionClose();
        if (MainUIController.Instance.CurrentGameScreen != GameScreen.League)
            MainUIController.Instance.OpenLeague();
    }

    protected override void Enabled()
    {
        base.Enabled();
        DescriptionText.Term = UIPrestigeLevel.HasNextFrame
            ? "League.Finished.Description"
            : "League.Finished.Description.LastFrame";
        TextManaReward.Value = $"+{Balancing.Instance.LeagueFinishedManaReward}";
    }
}
