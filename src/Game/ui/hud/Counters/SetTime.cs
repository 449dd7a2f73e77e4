namespace Marchwyn.UI;

/// <summary>The round's clock. It pulses in the last seconds.</summary>
public sealed class SetTime : Component
{
    private const int LastSeconds = 29;
    private const float TriggerDelaySeconds = 0.1f;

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
        // after a respawn the remaining time shows at once, not the full round time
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
        // until the round starts, the controller still has the previous round's time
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
        CallLater(nameof(DoStartEnd), TriggerDelaySeconds);
        triggerEnabled = true;
    }

    public void DoStartEnd() => Animator?.SetTrigger("StartEnd");
}
