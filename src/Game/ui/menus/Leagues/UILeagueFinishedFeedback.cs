namespace Marchwyn.UI;

/// <summary>Offers the winner of the last league his globes and a prestige level.</summary>
public sealed class UILeagueFinishedFeedback : UIFeedbackPanelBase
{
    public Text TextManaReward { get; set; }

    public void ActionOk()
    {
        ActionClose();
        LeagueDataController.Instance.FinishLeague();
    }

    public void ActionLater() => ActionClose();

    protected override void Enabled()
    {
        base.Enabled();
        TextManaReward.Value = $"+{Balancing.Instance.LeagueFinishedManaReward}";
    }
}
