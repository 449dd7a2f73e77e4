/*
 * Draws the countdown and optional progress bar of the card last given to Init, straight away and
 * then on each tick while the component is enabled. Ticks that come before Init change nothing, as
 * there is no card to read.
 */
namespace Marchwyn.UI;

/// <summary>Shows the time that is left of a card's upgrade.</summary>
public sealed class UIUpgradeTimer : Component
{
    private ActiveSkillData? currentActiveSkillData;

    public Text TimerText { get; set; }
    public Image? ProgressBar { get; set; }

    public void Init(ActiveSkillData activeSkillData)
    {
        currentActiveSkillData = activeSkillData;
        HandleOnTickAction();
    }

    public void HandleOnTickAction()
    {
        if (currentActiveSkillData is not { } card)
            return;
        var timeLeft = card.GetUpgradeTimeLeft();
        // A remainder below zero is drawn as zero, so a tick after the end time shows no negative
        // time.
        TimerText.Value = Helpers.GetTimeStringFromTimeSpan(timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero);
        ProgressBar?.Fill = card.GetUpgradeProgress();
    }

    protected override void Enabled() => TimeController.OnTickAction += HandleOnTickAction;

    protected override void Disabled() => TimeController.OnTickAction -= HandleOnTickAction;
}
