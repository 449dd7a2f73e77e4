namespace Marchwyn.UI;

/// <summary>The clock of the battle. In its last seconds it beats.</summary>
public sealed class SetTime : Component
{
    private const int LastSeconds = 29;
    private const float SecondsToTrigger = 0.1f;

    private int leftTimeInSeconds;
    private int leftTimeInSecondsTemp;
    private bool triggerEnabled;

    public Animator? Animator { get; set; }
    public Text TimerText { get; set; }

    protected override void Enabled()
    {
        if (!Balancing.Instance.UsePlayTime)
        {
            Object.SetActive(false);
            return;
        }
        Animator?.IsEnabled = false;
        TimerText.Value = Helpers.GetMinutesAndSecondsStringFromTimeSpan(
            TimeSpan.FromSeconds(Balancing.Instance.RoundTimeInSeconds)
        );
        // who comes back into the battle sees its time at once, not the whole round's
        leftTimeInSecondsTemp = 0;
        ShowTime();
    }

    protected override void Frame() => ShowTime();

    private void ShowTime()
    {
        if (!Balancing.Instance.UsePlayTime)
            return;
        leftTimeInSeconds = (int)TimeController.Instance.LeftTimeInSeconds;
        if (leftTimeInSeconds == leftTimeInSecondsTemp)
            return;
        // before the match runs, the controller still knows the last one's time
        if (leftTimeInSeconds <= LastSeconds && !triggerEnabled && TimeController.Instance.IsGameRunning)
            TriggerLastSeconds();
        TimerText.Value = Helpers.GetBattleTimeStringFromSeconds(leftTimeInSeconds);
        leftTimeInSecondsTemp = leftTimeInSeconds;
    }

    public void TriggerLastSeconds()
    {
        if (Animator is null)
            return;
        Animator.IsEnabled = true;
        CallLater(nameof(DoStartEnd), SecondsToTrigger);
        triggerEnabled = true;
    }

    public void DoStartEnd() => Animator?.SetTrigger("StartEnd");
}
