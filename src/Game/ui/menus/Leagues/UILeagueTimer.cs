namespace Marchwyn.UI;

/// <summary>Counts down to the league's end in the text of its object.</summary>
public sealed class UILeagueTimer : Component
{
    private Text timerText;
    private LeagueDataEntry league;

    protected override void Created() => timerText = Object.GetRequired<Text>();

    protected override void Enabled()
    {
        league = LeagueDataController.Instance.CurrentLeagueData;
        SetTimer();
        TimeController.OnTickAction += SetTimer;
    }

    protected override void Disabled() => TimeController.OnTickAction -= SetTimer;

    private void SetTimer() => timerText.Value = LeagueDisplay.GetCountdown(league);
}
